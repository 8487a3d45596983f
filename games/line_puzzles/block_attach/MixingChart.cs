namespace Whale.LinePuzzles.BlockAttach;

/// <summary>Shows which colour results from mixing two paints. Only paints of the current level are included.</summary>
public sealed class MixingChart : Drawable
{
    const float CellSize = 72, RowHeight = 122;

    static readonly (BColor One, BColor Other)[] Mixtures = [(BColor.Cyan, BColor.Teal), (BColor.Yellow, BColor.Teal), (BColor.Yellow, BColor.Cyan)];

    public IReadOnlyList<BColor> Colors = [];

    protected override void Draw(Painter painter)
    {
        var rows = Mixtures.Where(mixture => Colors.Contains(mixture.One) && Colors.Contains(mixture.Other)).ToArray();
        var area = new Rect(Area.Max - new Vector2(Area.Size.X, rows.Length * RowHeight + 20), Area.Max);
        painter.RoundedRect(area, 40, Theme.White.WithAlpha(0.85f));
        for (var i = 0; i < rows.Length; i++)
        {
            var center = new Vector2(area.Center.X, area.Max.Y - 10 - (i + 0.5f) * RowHeight);
            PieceBlock.Draw(painter, Rect.Around(center + new Vector2(-95, -16), new(CellSize)), new(rows[i].Other));
            PieceBlock.Draw(painter, Rect.Around(center + new Vector2(-65, 16), new(CellSize)), new(rows[i].One));
            PieceBlock.Draw(painter, Rect.Around(center + new Vector2(90, 0), new(CellSize)), new Block(rows[i].One).Mix(rows[i].Other));
            painter.Draw(Icons.Right, Rect.Around(center + new Vector2(12, 0), new(60)), color: Theme.Ink);
        }
    }
}
