namespace Whale.SportsBoard.ChineseChess;

/// <summary>A board with nine files and ten ranks, a palace at each end, and the river in the middle.</summary>
sealed class Grid : WoodenBoard
{
    static readonly Color WaterColor = Color.Hex("#A9DDF0");

    protected override void Draw(Painter painter)
    {
        base.Draw(painter);
        painter.Fill(new Rect(new(-4, -0.5f), new(4, 0.5f)), WaterColor);
        for (var rank = -4.5f; rank < 5; rank++) Line(painter, -4, rank, 4, rank);
        for (var file = -4; file <= 4; file++)
        {
            // Only the outermost lines cross the river.
            var isOutermost = Math.Abs(file) == 4;
            var bankY = isOutermost ? 0 : 0.5f;
            Line(painter, file, -4.5f, file, -bankY);
            Line(painter, file, bankY, file, 4.5f);
        }
        DrawPalace(painter, side: -1);
        DrawPalace(painter, side: 1);
    }

    /// <param name="side">-1 for the palace at the bottom, and 1 for the one at the top.</param>
    static void DrawPalace(Painter painter, int side)
    {
        Line(painter, -1, 4.5f * side, 1, 2.5f * side);
        Line(painter, 1, 4.5f * side, -1, 2.5f * side);
    }
}
