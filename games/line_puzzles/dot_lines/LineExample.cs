namespace Whale.LinePuzzles.DotLines;

/// <summary>The hand leads a line from one red dot round the blue ones to the other.</summary>
sealed class LineExample : Example
{
    const float CellSize = 120;

    static readonly Color Red = new(1, 0, 0), Blue = new(0, 0, 1);

    /// <summary>Cells, counted from the middle one.</summary>
    static readonly Vector2[] Way = [new(-2, 0), new(-1, 0), new(-1, -1), new(0, -1), new(1, -1), new(1, 0), new(2, 0)];

    protected override float PressSeconds => 1.5f;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Theme.Night);
        for (var x = -2; x <= 2; x++)
            for (var y = -1; y <= 1; y++) painter.Plate(Around(new(x, y), 0.92f), CellSize * 0.2f, Theme.White.WithAlpha(0.12f));

        var length = PressShare * (Way.Length - 1);
        var end = Vector2.Lerp(Way[(int)length], Way[Math.Min((int)length + 1, Way.Length - 1)], length % 1);
        painter.Line([.. Way.Take((int)length + 1).Append(end).Select(cell => new LinePoint(new(cell * CellSize, 0), 40, Red))]);
        painter.Line(new(0, CellSize), default, 40, Blue);
        DrawDot(painter, Way[0], Red);
        DrawDot(painter, Way[^1], Red);
        DrawDot(painter, Vector2.UnitY, Blue);
        DrawDot(painter, Vector2.Zero, Blue);
        DrawHand(painter, end * CellSize);
    }

    static void DrawDot(Painter painter, Vector2 cell, Color color)
    {
        painter.Draw(Props.Dot, Around(cell, 0.84f), color: color);
        Face.Draw(painter, Around(cell, 0.84f), gaze: default);
    }

    static Rect Around(Vector2 cell, float size) => Rect.Around(cell * CellSize, new(size * CellSize));
}
