namespace Whale.LinePuzzles.PathConnect;

/// <summary>The solution's cable between two lamps of one colour. The child sees only the lamps.</summary>
public sealed record PathData(IReadOnlyList<Cell> points, int color);
