namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>The blocks that have landed in the well.</summary>
public sealed class Board
{
    /// <summary>
    /// Size of the well in cells. The well has fewer cells than usual, so that the blocks are large enough for weak eyes.
    /// </summary>
    public const int Width = 10, Height = 14;

    readonly Dictionary<Cell, Tetromino> settled = [];

    public IReadOnlyDictionary<Cell, Tetromino> Settled => settled;

    /// <summary>Returns whether a cell is inside the well and empty. (0, 0) is at the bottom left.</summary>
    public bool IsFree(Cell cell) => cell.X is >= 0 and < Width && cell.Y is >= 0 and < Height && !settled.ContainsKey(cell);

    public void Set(Cell cell, Tetromino shape) => settled[cell] = shape;

    /// <summary>Returns the full rows, from the bottom up.</summary>
    public int[] FullRows() => [.. Enumerable.Range(0, Height).Where(y => Enumerable.Range(0, Width).All(x => settled.ContainsKey(new(x, y))))];

    /// <summary>Removes the full rows, lets the blocks above them fall, and returns the number of removed rows.</summary>
    public int ClearLines()
    {
        var rows = FullRows();
        foreach (var row in rows.Reverse())
        {
            var kept = settled.Where(cell => cell.Key.Y != row).ToArray();
            settled.Clear();
            foreach (var (cell, shape) in kept) settled.Add(cell.Y > row ? cell + Cell.Down : cell, shape);
        }
        return rows.Length;
    }
}
