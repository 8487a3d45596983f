namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>Data of the pieces: their shapes, and the wall kicks for rotations.</summary>
public static class Data
{
    /// <summary>Cells of each piece before it is rotated. Indexed by <see cref="Tetromino"/>.</summary>
    public static readonly IReadOnlyList<Cell[]> Cells =
    [
        [new(-1, 1), new(0, 1), new(1, 1), new(2, 1)], // I
        [new(0, 1), new(1, 1), new(0, 0), new(1, 0)], // O
        [new(0, 1), new(-1, 0), new(0, 0), new(1, 0)], // T
        [new(-1, 1), new(-1, 0), new(0, 0), new(1, 0)], // J
        [new(1, 1), new(-1, 0), new(0, 0), new(1, 0)], // L
        [new(0, 1), new(1, 1), new(-1, 0), new(0, 0)], // S
        [new(-1, 1), new(0, 1), new(0, 0), new(1, 0)], // Z
    ];

    // If a piece has no room after a rotation, it is moved by these offsets, one after the other, until it has. The four rows are for the
    // piece's new orientations: 0°, 90°, 180° and 270° clockwise.
    static readonly Cell[][] WallKicksI =
    [
        [new(0, 0), new(-2, 0), new(1, 0), new(-2, -1), new(1, 2)],
        [new(0, 0), new(-1, 0), new(2, 0), new(-1, 2), new(2, -1)],
        [new(0, 0), new(2, 0), new(-1, 0), new(2, 1), new(-1, -2)],
        [new(0, 0), new(1, 0), new(-2, 0), new(1, -2), new(-2, 1)],
    ];

    static readonly Cell[][] WallKicksJLOSTZ =
    [
        [new(0, 0), new(-1, 0), new(-1, 1), new(0, -2), new(-1, -2)],
        [new(0, 0), new(1, 0), new(1, -1), new(0, 2), new(1, 2)],
        [new(0, 0), new(1, 0), new(1, 1), new(0, -2), new(1, -2)],
        [new(0, 0), new(-1, 0), new(-1, -1), new(0, 2), new(-1, 2)],
    ];

    /// <param name="rotation">New orientation of the piece, in steps of 90° clockwise.</param>
    public static Cell[] WallKicks(Tetromino shape, int rotation)
    {
        var wallKicks = shape == Tetromino.I ? WallKicksI : WallKicksJLOSTZ;
        return wallKicks[rotation];
    }

    /// <summary>Rotates a cell of a piece by 90° clockwise.</summary>
    public static Cell RotatedCell(Tetromino shape, Cell cell)
    {
        // These two shapes rotate around a corner between four cells, and all others around the centre of the cell (0, 0).
        var rotatesAroundCorner = shape is Tetromino.I or Tetromino.O;
        var y = rotatesAroundCorner ? 1 - cell.X : -cell.X;
        return new(cell.Y, y);
    }
}
