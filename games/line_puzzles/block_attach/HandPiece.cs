namespace Whale.LinePuzzles.BlockAttach;

/// <summary>Shows on the interface what drops next.</summary>
public sealed class HandPiece : Drawable
{
    const float CellSize = 92;

    public Piece? Piece;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Theme.White.WithAlpha(0.85f));
        if (Piece == null) return;
        var places = Piece.blocks.Keys.Select(cell => new Vector2(cell.X, cell.Y)).ToArray();
        var middle = (places.Aggregate(Vector2.Min) + places.Aggregate(Vector2.Max)) / 2;
        foreach (var (cell, block) in Piece.blocks)
            PieceBlock.Draw(painter, Rect.Around(Area.Middle + (new Vector2(cell.X, cell.Y) - middle) * CellSize, new(CellSize * 0.92f)), block);
    }
}
