namespace Whale.Kit;

/// <summary>What a finger draws over a board, cell by cell.</summary>
public static class CellPaths
{
    /// <summary>Leads a way on to a cell beside its last one, or back to one of its own. False if the cell lies elsewhere.</summary>
    public static bool ExtendTo(this List<Cell> path, Cell cell)
    {
        var index = path.IndexOf(cell);
        if (index >= 0) path.RemoveRange(index + 1, path.Count - index - 1);
        else if (cell.IsBeside(path[^1])) path.Add(cell);
        else return false;
        return true;
    }
}
