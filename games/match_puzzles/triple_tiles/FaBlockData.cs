namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>A tile of a level: the number of its picture, starting at 1, and its cell and layer in the pile.</summary>
public sealed record FaBlockData(int type, int x, int y, int floor);
