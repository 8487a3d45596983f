namespace Whale.LinePuzzles.PathConnect;

/// <summary>A square grid, and the cables that solve it.</summary>
/// <param name="grid">Number of cells on each side of the grid.</param>
/// <param name="paths">The cables. At the start of the level, the child sees only the lamps at their ends.</param>
public sealed record Level(int grid, IReadOnlyList<PathData> paths)
{
    /// <summary>
    /// Largest number of cells on each side of the grid. A larger one comes from a damaged text, and its grid would take too long to build.
    /// </summary>
    const int MaxGrid = 20;

    /// <summary>Whether the cables cover all cells, so that the level can be solved.</summary>
    public bool IsGridCovered => paths.Sum(path => path.points.Count) == grid * grid;

    /// <summary>Returns the size and then the x and y of each cable's cells, such as "3:0,0,1,0,2,0;0,1,...".</summary>
    public override string ToString()
    {
        return $"{grid}:{string.Join(';', paths.Select(CellsText))}";

        string CellsText(PathData path) => string.Join(',', path.points.Select(cell => $"{cell.X},{cell.Y}"));
    }

    /// <summary>Returns whether this is the text of a finished level.</summary>
    public static bool IsPlayable(string text) => Parse(text) is { IsGridCovered: true };

    /// <summary>Parses a level, or returns null if the text is invalid. No cell may lie on two cables.</summary>
    public static Level? Parse(string text)
    {
        var parts = text.Split(':');
        if (parts.Length != 2 || !int.TryParse(parts[0], out var grid) || grid > MaxGrid) return null;

        var cables = parts[1].Split(';').Select(ParseCells).ToArray();
        var coveredCells = cables.SelectMany(cable => cable).ToHashSet();
        var isInGrid = coveredCells.All(cell => cell.X >= 0 && cell.Y >= 0 && cell.X < grid && cell.Y < grid);
        var isCoveredOnce = cables.Sum(cable => cable.Length) == coveredCells.Count;
        if (!isInGrid || !isCoveredOnce || !cables.All(IsConnected)) return null;

        var paths = cables.Select((points, index) => new PathData(points, color: index));
        return new(grid, [.. paths]);
    }

    static Cell[] ParseCells(string cable)
    {
        // An invalid or missing number becomes -1, which is outside the grid.
        const int invalid = -1;
        var coordinates = cable.Split(',').Select(number => int.TryParse(number, out var coordinate) ? coordinate : invalid);
        return [.. coordinates.Chunk(2).Select(pair => new Cell(pair[0], pair.Length == 2 ? pair[1] : invalid))];
    }

    static bool IsConnected(Cell[] cable) =>
        cable.Length > 1 && cable.Zip(cable.Skip(1)).All(step => step.First.IsBeside(step.Second));
}
