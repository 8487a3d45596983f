namespace Whale.LinePuzzles.PathConnect;

/// <summary>A square grid, and cables that together cover all of it.</summary>
public sealed record Level(int grid, IReadOnlyList<PathData> paths)
{
    /// <summary>Steps that the cables take beyond the straightest ways from lamp to lamp: the more, the harder.</summary>
    public int Detours => paths.Sum(path => path.points.Count - 1 - Math.Abs(path.points[0].X - path.points[^1].X) - Math.Abs(path.points[0].Y - path.points[^1].Y));

    /// <summary>Such as "3:0,0,1,0,2,0;0,1,...": the size, and then the cells of each cable.</summary>
    public override string ToString() =>
        $"{grid}:{string.Join(';', paths.Select(path => string.Join(',', path.points.Select(cell => $"{cell.X},{cell.Y}"))))}";

    public static Level Parse(string text)
    {
        var parts = text.Split(':');
        return new(int.Parse(parts[0]), [.. parts[1].Split(';').Select((path, color) =>
            new PathData([.. path.Split(',').Select(int.Parse).Chunk(2).Select(place => new Cell(place[0], place[1]))], color))]);
    }
}
