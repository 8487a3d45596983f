namespace Whale.LinePuzzles.PathConnect;

/// <summary>A square grid, and cables that together cover all of it.</summary>
public sealed record Level(int grid, IReadOnlyList<PathData> paths)
{
    /// <summary>Such as "3:0,0,1,0,2,0;0,1,...": the size, and then the cells of each cable.</summary>
    public override string ToString() =>
        $"{grid}:{string.Join(';', paths.Select(path => string.Join(',', path.points.Select(cell => $"{cell.X},{cell.Y}"))))}";

    /// <summary>None if the text is damaged: each cell has to lie on one cable.</summary>
    public static Level? Parse(string text)
    {
        var parts = text.Split(':');
        if (parts.Length != 2 || !int.TryParse(parts[0], out var grid)) return null;
        var ways = parts[1].Split(';').Select(way => way.Split(',').Select(number => int.TryParse(number, out var place) ? place : -1).Chunk(2)
            .Select(place => new Cell(place[0], place[^1])).ToArray()).ToArray();
        var cells = ways.SelectMany(way => way).ToHashSet();
        var isWhole = cells.Count == grid * grid && ways.Sum(way => way.Length) == cells.Count
            && cells.All(cell => cell.X >= 0 && cell.Y >= 0 && cell.X < grid && cell.Y < grid)
            && ways.All(way => way.Length > 1 && way.Zip(way.Skip(1)).All(step => step.First.IsBeside(step.Second)));
        return isWhole ? new(grid, [.. ways.Select((way, color) => new PathData(way, color))]) : null;
    }
}
