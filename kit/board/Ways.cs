namespace Whale.Kit;

/// <summary>What a finger draws over a board, cell by cell.</summary>
public static class Ways
{
    /// <summary>Leads a way on to a cell beside its last one, or back to one of its own. False if the cell lies elsewhere.</summary>
    public static bool Lead(this List<Cell> way, Cell cell)
    {
        var place = way.IndexOf(cell);
        if (place >= 0) way.RemoveRange(place + 1, way.Count - place - 1);
        else if (cell.IsBeside(way[^1])) way.Add(cell);
        else return false;
        return true;
    }
}
