namespace Whale.SportsBoard.FiveInARow;

/// <summary>A board with 13 lines in each direction.</summary>
sealed class Grid : WoodenBoard
{
    const int Reach = Position.BOARD_SIZE / 2;

    protected override void Draw(Painter painter)
    {
        base.Draw(painter);
        for (var line = -Reach; line <= Reach; line++)
        {
            Line(painter, line, -Reach, line, Reach);
            Line(painter, -Reach, line, Reach, line);
        }
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(0, 0), (-3, -3), (-3, 3), (3, -3), (3, 3)])
            painter.Circle(new(x, y), 0.24f, Ink);
    }
}
