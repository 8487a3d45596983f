namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>The content of a level's file.</summary>
/// <param name="level">Number of the level. The game doesn't read it.</param>
/// <param name="blocks">The tiles in the order in which they appear.</param>
public sealed record FaLevelData(int level, IReadOnlyList<FaBlockData> blocks);
