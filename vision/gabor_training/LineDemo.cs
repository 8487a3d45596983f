namespace Whale.Vision.GaborTraining;

/// <summary>The hand taps the line whose patches aren't aligned.</summary>
sealed class LineDemo : Demo
{
    const float PatchSize = 100;

    static readonly Art Patch = zyzzGaborGenerator.GenerateGaborTexture(PatchSize / zyzzGaborGenerator.MM_TO_PIXEL, PatchSize);
    static readonly float[] Straight = [0, 0, 0, 0, 0, 0];
    static readonly float[] Step = [-15, -15, -15, 15, 15, 15];
    static readonly float[] Scattered = [0, 0, 0, 34, -26, 18];

    /// <summary>For each example, the index of the uneven row and the vertical offsets of its striped patches.</summary>
    static readonly (int Line, float[] Heights)[] Rounds = [(1, Step), (0, Step), (2, Scattered)];

    protected override void Draw(Painter painter)
    {
        var (odd, heights) = Rounds[Repetition % Rounds.Length];
        painter.RoundedRect(Area, Theme.Radius, GaborTrainingScene.Grey);
        if (IsTapping)
            painter.RoundedRect(Rect.Around(MiddleOf(odd), new(Area.Size.X * 0.94f, Area.Size.Y * 0.3f)), Theme.Radius / 2, Theme.Green);
        for (var line = 0; line < 3; line++) DrawLine(painter, MiddleOf(line), line == odd ? heights : Straight);
        DrawHand(painter, MiddleOf(odd));
    }

    static void DrawLine(Painter painter, Vector2 center, float[] heights)
    {
        for (var i = 0; i < heights.Length; i++)
        {
            var position = new Vector2((i - (heights.Length - 1) / 2f) * PatchSize, heights[i]);
            painter.Draw(Patch, Rect.Around(center + position, new(PatchSize)));
        }
    }

    Vector2 MiddleOf(int line) => Area.Center + new Vector2(0, (1 - line) * Area.Size.Y * 0.31f);
}
