namespace Whale.LinePuzzles.LiquidSort;

/// <summary>The content of a file with all levels of a <see cref="GameMode"/>.</summary>
sealed record LevelGroup(IReadOnlyList<LevelData> levels);
