namespace Whale.LinePuzzles.BlockAttach;

/// <summary>The box in which the next piece waits until the child drags it to the board.</summary>
public sealed class PieceBox : Drawable
{
    // Largest width and height of the piece and of each of its cells, in points.
    const float MaxPieceSize = 230;
    const float MaxCellSize = 150;

    public Piece? Piece;

    /// <summary>Whether the child is dragging the piece, so that the box is empty.</summary>
    public bool IsCarried { get; set; }

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.White.WithAlpha(0.85f));
        if (Piece == null || IsCarried) return;

        var positions = Piece.blocks.Keys.Select(PositionOf).ToArray();
        var min = positions.Aggregate(Vector2.Min);
        var max = positions.Aggregate(Vector2.Max);
        var cellsOnLongerSide = MathF.Max(max.X - min.X, max.Y - min.Y) + 1;
        var cellSize = MathF.Min(MaxCellSize, MaxPieceSize / cellsOnLongerSide);
        foreach (var (cell, block) in Piece.blocks)
        {
            var offset = (PositionOf(cell) - (min + max) / 2) * cellSize;
            PieceBlock.Draw(painter, Rect.Around(Area.Center + offset, new(cellSize * 0.92f)), block);
        }

        static Vector2 PositionOf(Cell cell) => new(cell.X, cell.Y);
    }
}
