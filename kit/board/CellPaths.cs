namespace Whale.Kit;

/// <summary>Builds the path of cells as the player drags across a board.</summary>
public static class CellPaths
{
    /// <summary>
    /// Adds a cell to the path if it is next to the last one. If the path already contains the cell, everything after the cell is removed.
    /// Returns false for any other cell.
    /// </summary>
    public static bool ExtendOrShortenTo(this List<Cell> path, Cell cell)
    {
        var index = path.IndexOf(cell);
        if (index >= 0) path.RemoveRange(index + 1, path.Count - index - 1);
        else if (cell.IsBeside(path[^1])) path.Add(cell);
        else return false;
        return true;
    }
}
