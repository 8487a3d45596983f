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
    public void Levels_get_gradually_harder_and_none_is_repeated(string game)
    {
        var lists = LevelList.All.Where(list => list.Game == game).ToArray();
        var fingerprints = lists.SelectMany(list => list.Fingerprints).ToArray();
        Assert.Equal(fingerprints.Distinct(), fingerprints);

        foreach (var list in lists)
        {
            var triesToWinByLevelAndStyle = list.MeasureTriesToWin(list.Seeds);
            foreach (var style in Enum.GetValues<PlayStyle>())
            {
                var tries = triesToWinByLevelAndStyle.Select(triesByStyle => triesByStyle[(int)style]).ToArray();
                var growth = tries.Zip(tries.Skip(1), (previous, next) => next / previous);
                Assert.All(growth, factor => Assert.InRange(factor, 1, LevelList.MaxGrowth));

                // Beginners start with the first list. Whatever their style, they win each of its first three levels within two tries.
                var isForBeginners = list == lists[0];
                if (isForBeginners) Assert.All(tries[..3], firstTries => Assert.InRange(firstTries, 1, 2));
            }
        }
    }
}
