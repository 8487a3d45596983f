namespace Whale.LinePuzzles.DotLines;

/// <summary>The guide hand drags a line from one red dot around the blue ones to the other red dot.</summary>
sealed class LineDemo : Demo
{
    const float CellSize = 120;
    const float LineWidth = 40;

    static readonly Color Red = new(1, 0, 0);
    static readonly Color Blue = new(0, 0, 1);

    // Positions are in cells. The middle of the board is (0, 0).
    static readonly Vector2 UpperBlueDot = new(0, 1);
    static readonly Vector2 LowerBlueDot = new(0, 0);

    /// <summary>Cells that the red line covers, from one red dot to the other.</summary>
    static readonly Vector2[] Path = [new(-2, 0), new(-1, 0), new(-1, -1), new(0, -1), new(1, -1), new(1, 0), new(2, 0)];

    protected override float PressSeconds => 1.5f;

    protected override void Draw(Painter painter)
    {
        DrawBoard(painter);

        var stepsDrawn = PressProgress * (Path.Length - 1);
        var lastCoveredCell = (int)stepsDrawn;
        var nextCell = Math.Min(lastCoveredCell + 1, Path.Length - 1);
        var lineEnd = Vector2.Lerp(Path[lastCoveredCell], Path[nextCell], stepsDrawn % 1);
        var linePoints = Path.Take(lastCoveredCell + 1).Append(lineEnd);
        painter.Line([.. linePoints.Select(point => new LinePoint(new Vector3(point * CellSize, 0), LineWidth, Red))]);
        painter.Line(UpperBlueDot * CellSize, LowerBlueDot * CellSize, LineWidth, Blue);

        DrawDot(painter, Path[0], Red);
        DrawDot(painter, Path[^1], Red);
        DrawDot(painter, UpperBlueDot, Blue);
        DrawDot(painter, LowerBlueDot, Blue);
        DrawHand(painter, lineEnd * CellSize);
    }

    void DrawBoard(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        for (var x = -2; x <= 2; x++)
        {
            for (var y = -1; y <= 1; y++)
            {
                painter.RoundedRect(Around(new(x, y), 0.92f), CellSize * 0.2f, Theme.White.WithAlpha(0.12f));
            }
        }
    }

    static void DrawDot(Painter painter, Vector2 cell, Color color)
    {
        var area = Around(cell, 0.84f);
        painter.Draw(Props.Dot, area, color: color);
        Face.Draw(painter, area, gaze: default);
    }

    /// <summary>Returns a square in the middle of a cell.</summary>
    /// <param name="width">Width of the square, in cells.</param>
    static Rect Around(Vector2 cell, float width) => Rect.Around(cell * CellSize, new(width * CellSize));
}
