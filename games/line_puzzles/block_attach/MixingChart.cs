namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// Shows which colour results from mixing two paints. Only paints of the current level are included. The last row shows that a cell with
/// too much paint bursts.
/// </summary>
public sealed class MixingChart : Drawable
{
    const float CellSize = 72;
    const float RowHeight = 122;

    /// <summary>Space above the first row and below the last one.</summary>
    const float Margin = 10;

    static readonly (BColor Drop, BColor Painted)[] Mixtures =
        [(BColor.Cyan, BColor.Teal), (BColor.Yellow, BColor.Teal), (BColor.Yellow, BColor.Cyan)];

    public IReadOnlyList<BColor> Colors = [];

    protected override void Draw(Painter painter)
    {
        var mixtures = Mixtures.Where(IsInLevel).ToArray();
        var rowCount = mixtures.Length + 1;
        // With fewer rows, the chart gets shorter, and its upper edge stays in place.
        var chartSize = new Vector2(Area.Size.X, rowCount * RowHeight + 2 * Margin);
        var area = new Rect(Area.Max - chartSize, Area.Max);
        painter.RoundedRect(area, 40, Theme.White.WithAlpha(0.85f));
        for (var row = 0; row < mixtures.Length; row++)
        {
            var (drop, painted) = mixtures[row];
            var resultPosition = DrawRow(painter, area, row, cell: new Block(painted), drop: new Block(drop));
            PieceBlock.Draw(painter, Rect.Around(resultPosition, new(CellSize)), new Block(painted).Mix(drop));
        }

        var almostFull = new Block(BColor.Cyan, Block.MaxDrops - 1);
        var burstPosition = DrawRow(painter, area, row: mixtures.Length, cell: almostFull, drop: new Block(BColor.Cyan));
        painter.Draw(Art.Emoji("collision"), Rect.Around(burstPosition, new(CellSize * 1.2f)));

        bool IsInLevel((BColor Drop, BColor Painted) mixture) => Colors.Contains(mixture.Drop) && Colors.Contains(mixture.Painted);
    }

    /// <summary>Draws a drop that falls on a painted cell, and an arrow. Returns where to draw the result.</summary>
    static Vector2 DrawRow(Painter painter, Rect area, int row, Block cell, Block drop)
    {
        var center = new Vector2(area.Center.X, area.Max.Y - Margin - (row + 0.5f) * RowHeight);
        PieceBlock.Draw(painter, Rect.Around(center + new Vector2(-95, -16), new(CellSize)), cell);
        PieceBlock.Draw(painter, Rect.Around(center + new Vector2(-65, 16), new(CellSize)), drop);
        painter.Draw(Icons.Right, Rect.Around(center + new Vector2(12, 0), new(60)), color: Theme.Ink);
        return center + new Vector2(90, 0);
    }
}
