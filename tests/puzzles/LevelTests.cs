namespace Whale.Tests.Puzzles;

/// <summary>Tests the difficulty of the generated levels. After a change to a generator, choose new seeds: see docs/levels.md.</summary>
public class LevelTests
{
    public static TheoryData<string> Games => [.. LevelList.All.Select(list => list.Game).Distinct()];

    [Theory]
    [MemberData(nameof(Games))]
    public void Levels_get_gradually_harder_and_none_is_repeated(string game)
    {
        var lists = LevelList.All.Where(list => list.Game == game).ToArray();
        var looks = lists.SelectMany(list => list.Looks).ToArray();
        Assert.Equal(looks.Distinct(), looks);
        foreach (var list in lists)
        {
            var tries = list.Tries(list.Kept);
            foreach (var style in Enum.GetValues<PlayStyle>())
            {
                var child = tries.Select(level => level[(int)style]).ToArray();
                Assert.All(child.Zip(child.Skip(1)), step => Assert.InRange(step.Second / step.First, 1, LevelList.Steepest));
                if (list == lists[0]) Assert.All(child[..3], first => Assert.InRange(first, 1, 2));
            }
        }
    }
}
