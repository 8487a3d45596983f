namespace Whale.Dichoptic.Wolves;

/// <summary>A flock that the child can choose. It determines the difficulty.</summary>
/// <param name="Columns">Number of sheep in each row. Their exact positions are random.</param>
/// <param name="SheepSize">Width of a sheep in screen points.</param>
/// <param name="Stripes">Number of dark stripes on a sheep.</param>
public sealed record yqzdlDifficultyData(string Name, int Animals, int Columns, int MinWolfCount, int MaxWolfCount, float SheepSize, int Stripes)
{
    public static readonly yqzdlDifficultyData[] All =
    [
        new("简单", 15, 5, 2, 3, 280, 3),
        new("中等", 24, 6, 3, 4, 232, 4),
        new("困难", 40, 8, 4, 6, 184, 5),
    ];

    /// <summary>The stripes in four directions, 45 degrees apart.</summary>
    public Art[] Patterns { get; } = [.. Enumerable.Range(0, 4).Select(direction => Props.Stripes(Stripes, direction * 45))];
}
