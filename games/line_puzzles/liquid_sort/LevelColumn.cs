namespace Whale.LinePuzzles.LiquidSort;

/// <summary>A tube in a file.</summary>
/// <param name="values">The colour of each unit of water, from the bottom up.</param>
public sealed record LevelColumn(IReadOnlyList<int> values);
