namespace Whale.LinePuzzles.LiquidSort;

/// <summary>A level in a file.</summary>
/// <param name="no">Number of the level, for people who read the file. The game ignores it.</param>
/// <param name="map">The tubes.</param>
public sealed record LevelData(int no, IReadOnlyList<LevelColumn> map);
