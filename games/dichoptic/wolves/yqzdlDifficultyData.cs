namespace Whale.Dichoptic.Wolves;

/// <summary>A flock that the child can choose. It determines the difficulty.</summary>
/// <param name="gridRows">Number of rows in which the sheep and wolves stand. Their exact positions are random.</param>
/// <param name="gridColumns">Number of animals in each row.</param>
/// <param name="minWolfCount">Smallest number of wolves among these animals.</param>
/// <param name="maxWolfCount">Largest number of wolves among these animals.</param>
/// <param name="SheepSize">Width of a sheep in screen points. If there isn't enough room on the meadow, the sheep are smaller.</param>
/// <param name="Patterns">The same stripes in four directions, created by <see cref="Props.Patterns"/>.</param>
/// <param name="gameTime">Time limit for finding all wolves, in seconds. It takes longer to look through a large flock.</param>
public sealed record yqzdlDifficultyData(
    string Name, int gridRows, int gridColumns, int minWolfCount, int maxWolfCount, float SheepSize, Art[] Patterns, float gameTime)
{
    public static readonly yqzdlDifficultyData[] All =
    [
        new("简单", gridRows: 3, gridColumns: 5, minWolfCount: 2, maxWolfCount: 3, SheepSize: 280, Props.Patterns(stripes: 3), gameTime: 60),
        new("中等", gridRows: 4, gridColumns: 6, minWolfCount: 3, maxWolfCount: 4, SheepSize: 232, Props.Patterns(stripes: 4), gameTime: 75),
        new("困难", gridRows: 5, gridColumns: 8, minWolfCount: 4, maxWolfCount: 6, SheepSize: 184, Props.Patterns(stripes: 5), gameTime: 90),
    ];
}
