namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>The blocks that have landed in the well.</summary>
public sealed class Board
{
    // Size of the well in cells. The well has fewer cells than usual, so that the blocks are large enough for weak eyes.
    public const int Width = 10;
    public const int Height = 14;

    readonly Dictionary<Cell, Tetromino> landedBlocks = [];

    /// <summary>Cells of all landed blocks, and the shapes of the pieces to which the blocks belonged.</summary>
    public IReadOnlyDictionary<Cell, Tetromino> LandedBlocks => landedBlocks;

    /// <summary>Returns whether a cell is inside the well and empty. (0, 0) is at the bottom left.</summary>
    public bool IsFree(Cell cell)
    {
        var isInside = cell.X is >= 0 and < Width && cell.Y is >= 0 and < Height;
        return isInside && !landedBlocks.ContainsKey(cell);
    }

    public void Set(Cell cell, Tetromino shape) => landedBlocks[cell] = shape;

    /// <summary>Returns the full rows, from the bottom up.</summary>
    public int[] FullRows()
    {
        return [.. Enumerable.Range(0, Height).Where(IsFull)];

        bool IsFull(int y) => Enumerable.Range(0, Width).All(x => landedBlocks.ContainsKey(new(x, y)));
    }

    /// <summary>Removes the full rows, lets the blocks above them fall, and returns the number of removed rows.</summary>
    public int ClearLines()
    {
        var fullRows = FullRows();
        // Begins at the top, so that the numbers of the rows that are still to be removed don't change.
        foreach (var row in fullRows.Reverse())
        {
            var otherBlocks = landedBlocks.Where(block => block.Key.Y != row).ToArray();
            landedBlocks.Clear();
            foreach (var (cell, shape) in otherBlocks)
            {
                var isAbove = cell.Y > row;
                var newCell = isAbove ? cell + Cell.Down : cell;
                landedBlocks.Add(newCell, shape);
            }
        }
        return fullRows.Length;
    }
}
