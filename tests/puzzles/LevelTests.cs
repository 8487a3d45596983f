using Whale.LinePuzzles.LiquidSort;

namespace Whale.Tests.Puzzles;

/// <summary>Tests the difficulty of the generated levels. After a change to a generator, choose new seeds: see docs/levels.md.</summary>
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

    public static TheoryData<string> Games => [.. LevelList.All.Select(list => list.Game).Distinct()];

    [Theory]
    [MemberData(nameof(Games))]
    public void No_level_is_repeated(string game)
    {
        var fingerprints = ListsOf(game).SelectMany(list => list.Fingerprints).ToArray();
        Assert.Equal(fingerprints.Distinct(), fingerprints);
    }

    static LevelList[] ListsOf(string game) => Array.FindAll(LevelList.All, list => list.Game == game);

    [Theory]
    [MemberData(nameof(Games))]
    public void Levels_get_gradually_harder(string game)
    {
        foreach (var list in ListsOf(game))
        {
            var triesToWin = list.MeasureTriesToWin(list.Seeds);
            foreach (var style in Enum.GetValues<PlayStyle>())
            {
                var tries = triesToWin.Select(triesByStyle => triesByStyle[(int)style]).ToArray();
                var growth = tries.Zip(tries.Skip(1), (previous, next) => next / previous);
                Assert.All(growth, factor => Assert.InRange(factor, 1, LevelList.MaxGrowth));
            }
        }
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void Beginners_win_each_of_the_first_three_levels_within_two_tries(string game)
    {
        var listForBeginners = ListsOf(game)[0];
        var triesToWin = listForBeginners.MeasureTriesToWin(listForBeginners.Seeds.Take(3));
        foreach (var triesByStyle in triesToWin) Assert.All(triesByStyle, tries => Assert.InRange(tries, 1, 2));
    }
}
