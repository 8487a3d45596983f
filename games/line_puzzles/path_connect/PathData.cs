namespace Whale.LinePuzzles.PathConnect;

/// <summary>The cable that connects two lamps of the same colour in the solution. The child sees only the lamps.</summary>
public sealed record PathData(IReadOnlyList<Cell> points, int color);
