namespace Whale.LinePuzzles.PathConnect;

/// <summary>The cable between two lamps of one colour, as it lies in the solution. The child sees only its ends.</summary>
public sealed record PathData(IReadOnlyList<Cell> points, int color);
