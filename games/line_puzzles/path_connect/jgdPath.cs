namespace Whale.LinePuzzles.PathConnect;

/// <summary>A cable that the child has drawn, or is drawing.</summary>
public sealed class jgdPath(int color, IEnumerable<Cell> cells)
{
    public int color { get; } = color;

    /// <summary>The cells that the cable covers, from one end to the other.</summary>
    public List<Cell> Cells { get; } = [.. cells];

    /// <summary>Whether the cable connects two lamps.</summary>
    public bool JoinsLamps { get; set; }
}
