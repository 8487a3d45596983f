namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>The well with all that has landed in it.</summary>
public sealed class Board
{
    /// <summary>Less than is usual, so that weak eyes see the blocks well and small children fill a row soon.</summary>
    public const int Width = 10, Height = 14;

    readonly Dictionary<Cell, Tetromino> settled = [];

    public IReadOnlyDictionary<Cell, Tetromino> Settled => settled;

    /// <summary>Counted from the bottom left.</summary>
    public bool IsFree(Cell cell) => cell.X is >= 0 and < Width && cell.Y is >= 0 and < Height && !settled.ContainsKey(cell);

    public void Set(Cell cell, Tetromino shape) => settled[cell] = shape;

    /// <summary>The rows that are full, from the bottom.</summary>
    public int[] FullRows() => [.. Enumerable.Range(0, Height).Where(y => Enumerable.Range(0, Width).All(x => settled.ContainsKey(new(x, y))))];

    /// <summary>Takes away full rows; what lies above comes down.</summary>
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
