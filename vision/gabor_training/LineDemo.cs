namespace Whale.Vision.GaborTraining;

/// <summary>The hand taps the line whose patches aren't aligned.</summary>
sealed class LineDemo : Demo
{
    const int LineCount = 3;

    /// <summary>Diameter of a patch in points.</summary>
    const float PatchSize = 100;

    /// <summary>The same diameter in millimetres, which determines how wide the bars of a patch are.</summary>
    const float PatchMillimetres = PatchSize / zyzzGaborGenerator.MM_TO_PIXEL;

    static readonly Art Patch = zyzzGaborGenerator.GenerateGaborTexture(diameterMM: PatchMillimetres, shownSize: PatchSize);

    // Vertical offsets of the patches in a line.
    static readonly float[] Straight = [0, 0, 0, 0, 0, 0];
    static readonly float[] Step = [-15, -15, -15, 15, 15, 15];
    static readonly float[] Scattered = [0, 0, 0, 34, -26, 18];

    /// <summary>For each example, the index of the uneven line and the vertical offsets of its patches.</summary>
    static readonly (int UnevenLine, float[] OffsetsY)[] Examples = [(1, Step), (0, Step), (2, Scattered)];

    protected override void Draw(Painter painter)
    {
        var (unevenLine, offsetsY) = Examples[Repetition % Examples.Length];
        painter.RoundedRect(Area, Theme.Radius, GaborTrainingScene.Grey);
        if (IsPressing)
        {
            var highlight = Rect.Around(CenterOf(unevenLine), new(Area.Size.X * 0.94f, Area.Size.Y * 0.3f));
            painter.RoundedRect(highlight, Theme.Radius / 2, Theme.Green);
        }
        for (var line = 0; line < LineCount; line++) DrawLine(painter, CenterOf(line), line == unevenLine ? offsetsY : Straight);
        DrawHand(painter, CenterOf(unevenLine));
    }

    static void DrawLine(Painter painter, Vector2 center, float[] offsetsY)
    {
        for (var i = 0; i < offsetsY.Length; i++)
        {
            var patchesFromMiddle = i - (offsetsY.Length - 1) / 2f;
            var offset = new Vector2(patchesFromMiddle * PatchSize, offsetsY[i]);
            painter.Draw(Patch, Rect.Around(center + offset, new(PatchSize)));
        }
    }

    /// <summary>Returns the centre of a line. The lines are counted from the top.</summary>
    Vector2 CenterOf(int line) => Area.Center + new Vector2(0, (1 - line) * Area.Size.Y * 0.31f);
}
