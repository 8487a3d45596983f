namespace Whale.LinePuzzles.BlockAttach;

/// <summary>Shows on the interface what drops next.</summary>
public sealed class HandPiece : Drawable
{
    const float Room = 230, LargestCell = 150;

    public Piece? Piece;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Theme.White.WithAlpha(0.85f));
        if (Piece == null) return;
        var places = Piece.blocks.Keys.Select(cell => new Vector2(cell.X, cell.Y)).ToArray();
        var (min, max) = (places.Aggregate(Vector2.Min), places.Aggregate(Vector2.Max));
        var size = MathF.Min(LargestCell, Room / (MathF.Max(max.X - min.X, max.Y - min.Y) + 1));
        foreach (var (cell, block) in Piece.blocks)
            PieceBlock.Draw(painter, Rect.Around(Area.Middle + (new Vector2(cell.X, cell.Y) - (min + max) / 2) * size, new(size * 0.92f)), block);
    }
}
