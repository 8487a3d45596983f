namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>The falling piece. It moves and rotates only if there is room.</summary>
public sealed class Piece(Board board, Tetromino shape)
{
    Cell position = new(board.Width / 2 - 1, board.Height - 2);

    /// <summary>Offsets from the piece's position to its cells.</summary>
    Cell[] cellOffsets = Data.Cells[(int)shape];

    /// <summary>Orientation of the piece, in steps of 90° clockwise.</summary>
    int rotationIndex;

    public Tetromino Shape => shape;

    /// <summary>The cells of the well that the piece covers now.</summary>
    public IEnumerable<Cell> Cells => cellOffsets.Select(offset => position + offset);

    /// <summary>Whether the piece is in its first orientation or upside down, not on its side.</summary>
    public bool IsFlat => rotationIndex % 2 == 0;

    public bool HasRoom => Cells.All(board.IsFree);

    /// <summary>Whether the piece rests on something.</summary>
    public bool IsResting => !CanFallBy(1);

    /// <summary>Cells on which the piece would land.</summary>
    public IEnumerable<Cell> Ghost
    {
        get
        {
            var distance = 0;
            while (CanFallBy(distance + 1)) distance++;
            return Cells.Select(cell => new Cell(cell.X, cell.Y - distance)).ToArray();
        }
    }

    bool CanFallBy(int distance) => Cells.All(cell => board.IsFree(new(cell.X, cell.Y - distance)));

    /// <summary>Moves the piece by this offset. Returns false if there is no room.</summary>
    public bool Move(Cell offset)
    {
        position += offset;
        if (HasRoom) return true;
        position -= offset;
        return false;
    }

    /// <summary>
    /// Rotates the piece by 90° clockwise. If there is no room, wall kicks are tried. Returns false if none of them helps.
    /// </summary>
    public bool RotatePiece()
    {
        var oldCellOffsets = cellOffsets;
        var oldRotationIndex = rotationIndex;
        rotationIndex = (rotationIndex + 1) % 4;
        cellOffsets = [.. cellOffsets.Select(offset => Data.RotatedCell(shape, offset))];
        // The first wall kick is (0, 0), so the piece stays in its place if it has room there.
        foreach (var offset in Data.WallKicks(shape, rotationIndex))
        {
            if (Move(offset)) return true;
        }

        cellOffsets = oldCellOffsets;
        rotationIndex = oldRotationIndex;
        return false;
    }
}
