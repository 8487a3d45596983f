namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>The shapes of the pieces, and their wall kicks: offsets that are tried if a piece has no room after a rotation.</summary>
public static class Data
{
    /// <summary>Cells of each piece before it is rotated. Indexed by <see cref="Tetromino"/>.</summary>
    public static readonly IReadOnlyList<Cell[]> Cells =
    [
        [new(-1, 1), new(0, 1), new(1, 1), new(2, 1)],
        [new(0, 1), new(1, 1), new(0, 0), new(1, 0)],
        [new(0, 1), new(-1, 0), new(0, 0), new(1, 0)],
        [new(-1, 1), new(-1, 0), new(0, 0), new(1, 0)],
        [new(1, 1), new(-1, 0), new(0, 0), new(1, 0)],
        [new(0, 1), new(1, 1), new(-1, 0), new(0, 0)],
        [new(-1, 1), new(0, 1), new(0, 0), new(1, 0)],
    ];

    // Offsets of the wall kicks, in the order in which they are tried. The index is the new orientation of the piece, in clockwise quarter
    // turns.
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

    public static Cell[] WallKicks(Tetromino shape, int rotation) => (shape == Tetromino.I ? WallKicksI : WallKicksJLOSTZ)[rotation];

    /// <summary>
    /// Rotates a cell of a piece by 90° clockwise about the centre of cell (0, 0). For I and O pieces, the centre of rotation is that
    /// cell's upper right corner.
    /// </summary>
    public static Cell Turned(Tetromino shape, Cell cell) => new(cell.Y, (shape is Tetromino.I or Tetromino.O ? 1 : 0) - cell.X);
}
