namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>The shapes, and where a turned one is moved when a wall or another one is in its way.</summary>
public static class Data
{
    /// <summary>In the order of <see cref="Tetromino"/>.</summary>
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

    // Of clockwise turns, by the number of quarters that is reached: the moves that are tried one after the other.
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

    /// <summary>A quarter turn clockwise; long and square ones turn about a corner of their cells.</summary>
    public static Cell Turned(Tetromino shape, Cell cell) => new(cell.Y, (shape is Tetromino.I or Tetromino.O ? 1 : 0) - cell.X);
}
