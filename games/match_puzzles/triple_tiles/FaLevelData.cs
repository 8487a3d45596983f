namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>The content of a level's file.</summary>
/// <param name="level">Number of the level, for people who read the file. The game ignores it.</param>
/// <param name="blocks">The tiles in the order in which they appear.</param>
public sealed record FaLevelData(int level, IReadOnlyList<FaBlockData> blocks);
