namespace Whale.Dichoptic.Wolves;

/// <summary>A flock to choose.</summary>
/// <param name="Columns">In which the sheep stand, roughly.</param>
/// <param name="SheepSize">How wide a sheep is, in points of the screen.</param>
/// <param name="Stripes">Dark ones on a sheep.</param>
public sealed record yqzdlDifficultyData(string Name, int Animals, int Columns, int MinWolfCount, int MaxWolfCount, float SheepSize, int Stripes)
{
    public static readonly yqzdlDifficultyData[] All =
    [
        new("简单", 15, 5, 2, 3, 280, 3),
        new("中等", 24, 6, 3, 4, 232, 4),
        new("困难", 40, 8, 4, 6, 184, 5),
    ];

    /// <summary>The same stripes in four directions, each turned by 45 degrees from the one before.</summary>
    public Art[] Patterns { get; } = [.. Enumerable.Range(0, 4).Select(direction => Props.Stripes(Stripes, direction * 45))];
}
