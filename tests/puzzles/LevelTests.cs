using Whale.LinePuzzles.LiquidSort;

namespace Whale.Tests.Puzzles;

/// <summary>Tests the difficulty of the levels: see docs/levels.md.</summary>
public class LevelTests
{
    [Fact]
    public void Levels_with_other_colours_or_another_order_of_tubes_have_the_same_fingerprint()
    {
        var level = new Level(["0011", "1222", "2010", ""]);
        // The same tubes from right to left, with the colours 0 and 2 swapped.
        var sameLevel = new Level(["", "0212", "1000", "2211"]);
        Assert.Equal(LiquidSortLevels.FingerprintOf(level), LiquidSortLevels.FingerprintOf(sameLevel));
    }

    public static TheoryData<string> Games => [.. LevelList.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void No_level_is_repeated(string game)
    {
        var levels =
            from list in ListsOf(game)
            from number in Enumerable.Range(1, list.Count)
            select new { Name = NameOf(list, number), list.Load(number).Fingerprint };
        var groupsOfEqualLevels = levels.GroupBy(level => level.Fingerprint, level => level.Name);
        Assert.All(groupsOfEqualLevels, group => Assert.Single(group));
    }

    static LevelList[] ListsOf(string game) => Array.FindAll(LevelList.All, list => list.Game == game);

    static string NameOf(LevelList list, int number) => $"Level {number} in {list.PathOf(number)}";

    [Theory]
    [MemberData(nameof(Games))]
    public void Levels_get_gradually_harder(string game)
    {
        foreach (var list in ListsOf(game))
        {
            var triesToWin = list.MeasureTriesToWin();
            foreach (var style in Enum.GetValues<PlayStyle>())
            {
                var mostTriesBefore = triesToWin[0][(int)style];
                for (var number = 1; number <= list.Count; number++)
                {
                    var tries = triesToWin[number - 1][(int)style];
                    var problem = FindProblem(tries, mostTriesBefore);
                    Assert.True(problem == null, $"{NameOf(list, number)} {problem}");
                    mostTriesBefore = Math.Max(mostTriesBefore, tries);
                }
            }
        }
    }

    /// <summary>Returns why a level doesn't fit into its list, or null if it does.</summary>
    /// <param name="mostTriesBefore">Number of tries for the hardest level before it.</param>
    static string? FindProblem(double tries, double mostTriesBefore)
    {
        const int triesWithoutWin = 100;
        if (tries >= triesWithoutWin) return "probably can't be won.";

        var minTries = mostTriesBefore / LevelList.MaxGrowth;
        var maxTries = mostTriesBefore * LevelList.MaxGrowth;
        var difference = $"{tries:0.00} tries, but it should take {minTries:0.00} to {maxTries:0.00}";
        if (tries < minTries) return $"is too easy for its place: {difference}. Give it a lower number, or make it harder.";
        if (tries > maxTries) return $"is too hard for its place: {difference}. Give it a higher number, or make it easier.";
        return null;
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void Beginners_win_each_of_the_first_three_levels_within_two_tries(string game)
    {
        var listForBeginners = ListsOf(game)[0];
        for (var number = 1; number <= 3; number++)
        {
            var tries = listForBeginners.Load(number).MeasureTries().Max();
            Assert.True(tries is >= 1 and <= 2, $"{NameOf(listForBeginners, number)} takes {tries:0.00} tries.");
        }
    }
}
