namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>The guide hand taps a fruit. Another fruit of the same kind falls onto it, and the two merge into a larger one.</summary>
sealed class DropDemo : Demo
{
    const float Floor = -165;
    const float Height = 140;

    /// <summary>The fruit starts to fall after this fraction of the demo.</summary>
    const float FallStart = 0.72f;

    /// <summary>The falling fruit lands on another fruit after this fraction of the demo.</summary>
    const float FallEnd = 0.84f;

    static readonly float[] Positions = [-230, -40, 170];

    protected override void Draw(Painter painter)
    {
        var kind = Repetition % Positions.Length;
        var (position, lying) = (Positions[kind], Floor + FruitKind.All[kind].Radius * 100);
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE9FF"));
        for (var i = 0; i < Positions.Length; i++)
            if (i != kind || LoopProgress < FallEnd) DrawFruit(painter, i, new(Positions[i], Floor + FruitKind.All[i].Radius * 100));
        var x = position * Ease.Smooth(Progress(0.5f, FallStart));
        var fallen = Progress(FallStart, FallEnd);
        if (LoopProgress < FallEnd) DrawFruit(painter, kind, new(x, float.Lerp(Height, lying + 60, fallen * fallen)));
        else DrawFruit(painter, kind + 1, new(position, Floor + FruitKind.All[kind + 1].Radius * 100), 1.3f - MathF.Min((LoopProgress - FallEnd) * 3, 0.3f));
        DrawHand(painter, new(position, lying));
    }

    static void DrawFruit(Painter painter, int kind, Vector2 at, float scale = 1) =>
        painter.Draw(FruitKind.All[kind].Picture, Rect.Around(at, new(FruitKind.All[kind].Radius * 200 * FruitPictures.Scale * scale)));
}
