namespace Whale.LinePuzzles.PathConnect;

/// <summary>A cable that the child has drawn, or is drawing.</summary>
public sealed class jgdPath(int color, IEnumerable<Cell> tiles)
{
    public int color { get; } = color;
    public List<Cell> Tiles { get; } = [.. tiles];

    /// <summary>Whether the cable connects two lamps.</summary>
    public bool IsClosed { get; set; }
}
