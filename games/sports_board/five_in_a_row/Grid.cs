namespace Whale.SportsBoard.FiveInARow;

/// <summary>A board with 13 lines in each direction.</summary>
sealed class Grid : WoodenBoard
{
    /// <summary>Distance from the middle of the board to its outermost lines.</summary>
    const int OuterLine = BoardState.BOARD_SIZE / 2;

    /// <summary>Intersections with a dot, which help to find one's way on the board.</summary>
    static readonly Vector2[] Dots = [new(0, 0), new(-3, -3), new(-3, 3), new(3, -3), new(3, 3)];

    protected override void Draw(Painter painter)
    {
        base.Draw(painter);
        for (var line = -OuterLine; line <= OuterLine; line++)
        {
            Line(painter, line, -OuterLine, line, OuterLine);
            Line(painter, -OuterLine, line, OuterLine, line);
        }
        foreach (var dot in Dots) painter.Circle(dot, 0.24f, LineColor);
    }
}
