namespace Whale.SportsBoard.ChineseChess;

/// <summary>A board with nine files and ten ranks, a palace at each end, and the river in the middle.</summary>
sealed class Grid : WoodenBoard
{
    static readonly Color Water = Color.Hex("#A9DDF0");

    protected override void Draw(Painter painter)
    {
        base.Draw(painter);
        painter.Fill(new Rect(new(-4, -0.5f), new(4, 0.5f)), Water);
        for (var rank = -4.5f; rank < 5; rank++) Line(painter, -4, rank, 4, rank);
        for (var file = -4; file <= 4; file++)
        {
            var bank = Math.Abs(file) == 4 ? 0 : 0.5f;
            Line(painter, file, -4.5f, file, -bank);
            Line(painter, file, bank, file, 4.5f);
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Line(painter, -1, 4.5f * side, 1, 2.5f * side);
            Line(painter, 1, 4.5f * side, -1, 2.5f * side);
        }
    }
}
