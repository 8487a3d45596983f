namespace Whale.Dichoptic.Wolves;

/// <summary>A flock that the child can choose. It determines the difficulty.</summary>
/// <param name="AnimalCount">Number of sheep and wolves.</param>
/// <param name="Columns">Number of sheep in each row. Their exact positions are random.</param>
/// <param name="SheepSize">Width of a sheep in screen points.</param>
/// <param name="Stripes">Number of dark stripes on a sheep.</param>
/// <param name="GameTime">Time limit for finding all wolves, in seconds. It takes longer to look through a large flock.</param>
public sealed record yqzdlDifficultyData(
    string Name, int AnimalCount, int Columns, int MinWolfCount, int MaxWolfCount, float SheepSize, int Stripes, float GameTime)
{
    public static readonly yqzdlDifficultyData[] All =
    [
        new("简单", AnimalCount: 15, Columns: 5, MinWolfCount: 2, MaxWolfCount: 3, SheepSize: 280, Stripes: 3, GameTime: 60),
        new("中等", AnimalCount: 24, Columns: 6, MinWolfCount: 3, MaxWolfCount: 4, SheepSize: 232, Stripes: 4, GameTime: 75),
        new("困难", AnimalCount: 40, Columns: 8, MinWolfCount: 4, MaxWolfCount: 6, SheepSize: 184, Stripes: 5, GameTime: 90),
    ];

    /// <summary>The stripes in four directions, 45 degrees apart.</summary>
    public Art[] Patterns { get; } = [.. Enumerable.Range(0, 4).Select(direction => Props.Stripes(Stripes, angle: direction * 45))];
}
