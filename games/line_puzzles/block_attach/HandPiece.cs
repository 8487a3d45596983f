namespace Whale.LinePuzzles.BlockAttach;

/// <summary>The box in which the next piece waits until the child drags it to the board.</summary>
public sealed class HandPiece : Drawable
{
    const float Room = 230, MaxCell = 150;

    public Piece? Piece;

    public bool IsCarried { get; set; }

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.White.WithAlpha(0.85f));
        if (Piece == null || IsCarried) return;
        var positions = Piece.blocks.Keys.Select(cell => new Vector2(cell.X, cell.Y)).ToArray();
        var (min, max) = (positions.Aggregate(Vector2.Min), positions.Aggregate(Vector2.Max));
        var size = MathF.Min(MaxCell, Room / (MathF.Max(max.X - min.X, max.Y - min.Y) + 1));
        foreach (var (cell, block) in Piece.blocks)
            PieceBlock.Draw(painter, Rect.Around(Area.Center + (new Vector2(cell.X, cell.Y) - (min + max) / 2) * size, new(size * 0.92f)), block);
    }
}
