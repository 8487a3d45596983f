namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>Finds three or more of a kind in a line. It asks what lies where, so that it can also tell what would be.</summary>
static class xxlMatchChecker
{
    const int LeastTiles = 3;

    static readonly Cell[] Ways = [Cell.Right, Cell.Up];

    /// <summary>The cells of the lines through this one, which comes first.</summary>
    public static IReadOnlyList<Cell> GetMatchesAt(Cell cell, Func<Cell, int?> kindAt) =>
        [.. Ways.Select(way => LineThrough(cell, way, kindAt)).Where(line => line.Count >= LeastTiles).SelectMany(line => line).Distinct()];

    static List<Cell> LineThrough(Cell cell, Cell way, Func<Cell, int?> kindAt)
    {
        var line = new List<Cell>();
        if (kindAt(cell) is not { } kind) return line;
        line.Add(cell);
        for (var next = cell - way; kindAt(next) == kind; next -= way) line.Add(next);
        for (var next = cell + way; kindAt(next) == kind; next += way) line.Add(next);
        return line;
    }

    public static bool WouldCreateMatch(Cell one, Cell other, Func<Cell, int?> kindAt)
    {
        return GetMatchesAt(one, KindThen).Count + GetMatchesAt(other, KindThen).Count > 0;

        int? KindThen(Cell cell) => kindAt(cell == one ? other : cell == other ? one : cell);
    }

    /// <summary>Two neighbours that would form a line if they changed places.</summary>
    public static (Cell One, Cell Other)? FindMove(IEnumerable<Cell> cells, Func<Cell, int?> kindAt)
    {
        foreach (var cell in cells)
            foreach (var way in Ways)
                if (kindAt(cell) != null && kindAt(cell + way) != null && WouldCreateMatch(cell, cell + way, kindAt)) return (cell, cell + way);
        return null;
    }
}
