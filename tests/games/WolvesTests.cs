using Whale.Dichoptic.Wolves;

namespace Whale.Tests.Games;

public class WolvesTests
{
    readonly Play play = Play.Open(new WolvesScene()).Tap("开始").Wait(0.5f);

    /// <summary>All sheep and wolves on the meadow.</summary>
    List<yqzdlSheep> Flock => play.World.FindAll<yqzdlSheep>();

    /// <summary>The sheep that are wolves in disguise, except those that the child has already found.</summary>
    List<yqzdlSheep> HiddenWolves
    {
        get
        {
            var wolfPattern = play.Get<yqzdlGameManager>().hintPatternImage.Art;
            // A wolf that has been found shows its face.
            return Flock.FindAll(sheep => sheep.pattern == wolfPattern && !sheep.showsFace);
        }
    }

    int StarCount => play.Get<Stars>().Count;

    [Theory]
    [InlineData("简单", 15, 2, 3)]
    [InlineData("中等", 24, 3, 4)]
    [InlineData("困难", 40, 4, 6)]
    public void A_child_who_looks_finds_all_wolves_and_gets_three_stars(string level, int animals, int minWolves, int maxWolves)
    {
        Begin(level);
        for (var round = 0; round < 3; round++)
        {
            Assert.Equal(animals, Flock.Count);
            Assert.InRange(HiddenWolves.Count, minWolves, maxWolves);
            Assert.Contains($"剩余狼：{HiddenWolves.Count} 只", play.Texts);

            var child = new SimulatedChild(play);
            var seconds = child.Play(60, () => TapWolf(child), until: () => HiddenWolves.Count == 0);
            Assert.InRange(seconds, 1, 10);
            play.Wait(1.5f);
            Assert.Equal(3, StarCount);
            play.Tap("再玩一次").Wait(1.2f);
        }
    }

    /// <summary>Chooses a flock, and waits until all animals are on the meadow.</summary>
    void Begin(string level) => play.Tap(level).Wait(1.2f);

    [Theory]
    [InlineData("简单")]
    [InlineData("中等")]
    [InlineData("困难")]
    public void Blind_taps_rarely_get_more_than_one_star(string level)
    {
        const int rounds = 10;
        const string buttonOnBothResultPages = "换一群";
        var blindPlayer = new SimulatedChild(play);
        var totalStars = 0;
        for (var round = 0; round < rounds; round++)
        {
            Begin(level);
            blindPlayer.Play(100, blindPlayer.TapBlindly, until: () => play.Texts.Contains(buttonOnBothResultPages));
            var isLost = play.Texts.Contains("时间到了");
            if (!isLost) totalStars += StarCount;
            play.Tap(buttonOnBothResultPages).Wait(0.5f);
        }
        Assert.InRange(totalStars, 0, rounds * 1.5f);
    }

    /// <summary>Many children tap a button until they see its effect. By then, a sheep stands where the button was.</summary>
    [Fact]
    public void A_sheep_that_is_tapped_as_soon_as_it_appears_costs_no_star()
    {
        play.Tap("简单").Wait(0.7f);
        play.Tap(Flock.Except(HiddenWolves).First());
        FindAllWolves();
        Assert.Equal(3, StarCount);
    }

    [Fact]
    public void A_sheep_that_is_tapped_where_a_wolf_has_just_been_costs_no_star()
    {
        Begin("简单");
        play.Tap(HiddenWolves[0]).Wait(1);
        play.Tap(Flock.Except(HiddenWolves).First(sheep => !sheep.showsFace));
        FindAllWolves();
        Assert.Equal(3, StarCount);
    }

    /// <summary>Finds the remaining wolves, and waits for the result.</summary>
    void FindAllWolves()
    {
        play.Until(() => HiddenWolves.Count == 0, () => play.Tap(HiddenWolves[0]));
        play.Wait(1.5f);
    }

    [Fact]
    public void A_tapped_sheep_stays_on_the_meadow()
    {
        Begin("简单");
        var flock = Flock;
        var realSheep = flock.Except(HiddenWolves).First();
        play.Tap(realSheep).Wait(5);
        Assert.Equal(flock, Flock);
    }

    [Fact]
    public void After_a_lost_round_the_child_can_choose_another_flock()
    {
        Begin("简单");
        play.Wait(61); // A round with the smallest flock lasts one minute.
        Assert.Contains("时间到了", play.Texts);

        play.Tap("换一群").Wait(70); // longer than a round, because no round may run while the child chooses
        Assert.Empty(Flock);

        Begin("困难");
        Assert.Equal(40, Flock.Count);
        Assert.Contains("89s", play.Texts); // The largest flock takes longer.
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        Begin("简单");
        return new(play, Act: TapWolf, Score: () => play.Texts.Contains("狼都找到了！") ? StarCount : 0);
    }

    void TapWolf(SimulatedChild child) => child.Tap(HiddenWolves.FirstOrDefault());
}
