namespace Whale.Kit;

/// <summary>Extends the path that a finger draws over a board, cell by cell.</summary>
public static class CellPaths
{
    /// <summary>
    /// Adds a cell that is next to the end of the path, or shortens the path to a cell that it already contains. Returns false for any
    /// other cell.
    /// </summary>
    public static bool ExtendTo(this List<Cell> path, Cell cell)
    {
        var index = path.IndexOf(cell);
        if (index >= 0) path.RemoveRange(index + 1, path.Count - index - 1);
        else if (cell.IsBeside(path[^1])) path.Add(cell);
        else return false;
        return true;
    }
}
