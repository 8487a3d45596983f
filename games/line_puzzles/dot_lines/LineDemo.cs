namespace Whale.LinePuzzles.DotLines;

/// <summary>The guide hand drags a line from one red dot around the blue ones to the other red dot.</summary>
sealed class LineDemo : Demo
{
    const float CellSize = 120;

    static readonly Color Red = new(1, 0, 0), Blue = new(0, 0, 1);

    /// <summary>Cells that the demonstrated line covers, in order. The middle of the board is (0, 0).</summary>
    static readonly Vector2[] Path = [new(-2, 0), new(-1, 0), new(-1, -1), new(0, -1), new(1, -1), new(1, 0), new(2, 0)];

    protected override float PressSeconds => 1.5f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        for (var x = -2; x <= 2; x++)
            for (var y = -1; y <= 1; y++) painter.RoundedRect(Around(new(x, y), 0.92f), CellSize * 0.2f, Theme.White.WithAlpha(0.12f));

        var length = PressProgress * (Path.Length - 1);
        var end = Vector2.Lerp(Path[(int)length], Path[Math.Min((int)length + 1, Path.Length - 1)], length % 1);
        painter.Line([.. Path.Take((int)length + 1).Append(end).Select(cell => new LinePoint(new(cell * CellSize, 0), 40, Red))]);
        painter.Line(new(0, CellSize), default, 40, Blue);
        DrawDot(painter, Path[0], Red);
        DrawDot(painter, Path[^1], Red);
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
