namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>The shapes of the pieces, and the wall kicks for rotations.</summary>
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

    // Wall kicks for each new orientation of a piece: 0°, 90°, 180° and 270° clockwise.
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

    /// <summary>Rotates a cell of a piece by 90° clockwise.</summary>
    public static Cell Turned(Tetromino shape, Cell cell) => new(cell.Y, (shape is Tetromino.I or Tetromino.O ? 1 : 0) - cell.X);
}
