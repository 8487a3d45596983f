namespace Whale.Tests.Engine;

public class DiceTests
{
    /// <summary>Puzzle levels are generated from these random numbers, so a new version of .NET mustn't change the numbers.</summary>
    [Theory]
    [InlineData(1, 248668, 110743, 467010, 771604, 657518, 432782)]
    [InlineData(564, 374120, 305425, 997249, 939974, 843990, 437247)]
    [InlineData(161803398, 763262, 179859, 788487, 5964, 48626, 184872)]
    [InlineData(int.MaxValue, 726243, 817325, 768022, 558161, 206033, 558884)]
    public void A_seed_always_gives_the_same_numbers(int seed, params int[] expectedNumbers)
    {
        var dice = new Dice(seed);
        var numbers = expectedNumbers.Select(_ => dice.Range(0, 1_000_000));
        Assert.Equal(expectedNumbers, numbers);
    }
}
