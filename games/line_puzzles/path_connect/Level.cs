namespace Whale.LinePuzzles.PathConnect;

/// <summary>A square grid with cables.</summary>
public sealed record Level(int grid, IReadOnlyList<PathData> paths)
{
    /// <summary>Whether the cables cover all cells, so that the level can be solved.</summary>
    public bool IsWhole => paths.Sum(path => path.points.Count) == grid * grid;

    /// <summary>Returns the size and then the x and y of each cable's cells, such as "3:0,0,1,0,2,0;0,1,...".</summary>
    public override string ToString() =>
        $"{grid}:{string.Join(';', paths.Select(path => string.Join(',', path.points.Select(cell => $"{cell.X},{cell.Y}"))))}";

    /// <summary>Parses a level, or returns null if the text is invalid. No cell may lie on two cables.</summary>
    public static Level? Parse(string text)
    {
        var parts = text.Split(':');
        if (parts.Length != 2 || !int.TryParse(parts[0], out var grid)) return null;
        var paths = parts[1].Split(';').Select(cable => cable.Split(',').Select(number => int.TryParse(number, out var index) ? index : -1).Chunk(2)
            .Select(pair => new Cell(pair[0], pair[^1])).ToArray()).ToArray();
        var cells = paths.SelectMany(path => path).ToHashSet();
        var isValid = paths.Sum(path => path.Length) == cells.Count
            && cells.All(cell => cell.X >= 0 && cell.Y >= 0 && cell.X < grid && cell.Y < grid)
            && paths.All(path => path.Length > 1 && path.Zip(path.Skip(1)).All(step => step.First.IsBeside(step.Second)));
        return isValid ? new(grid, [.. paths.Select((path, color) => new PathData(path, color))]) : null;
    }
}
