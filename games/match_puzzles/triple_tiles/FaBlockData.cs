namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>One tile of a level: its picture, from 1, and where it lies, in steps of the grid.</summary>
public sealed record FaBlockData(int type, int x, int y, int floor);
