namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>The blocks that have landed in the well.</summary>
/// <param name="width">Number of columns.</param>
/// <param name="height">Number of rows.</param>
public sealed class Board(int width, int height)
{
    readonly Dictionary<Cell, Tetromino> landedBlocks = [];

    public int Width => width;
    public int Height => height;

    /// <summary>Cells of all landed blocks, and the shapes of the pieces to which the blocks belonged.</summary>
    public IReadOnlyDictionary<Cell, Tetromino> LandedBlocks => landedBlocks;

    /// <summary>Returns whether a cell is inside the well and empty. (0, 0) is at the bottom left.</summary>
    public bool IsFree(Cell cell)
    {
        var isInside = cell.X >= 0 && cell.X < width && cell.Y >= 0 && cell.Y < height;
        return isInside && !landedBlocks.ContainsKey(cell);
    }

    public void Set(Cell cell, Tetromino shape) => landedBlocks[cell] = shape;

    /// <summary>Returns the full rows, from the bottom up.</summary>
    public int[] FullRows()
    {
        return [.. Enumerable.Range(0, height).Where(IsFull)];

        bool IsFull(int y) => Enumerable.Range(0, width).All(x => landedBlocks.ContainsKey(new(x, y)));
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
