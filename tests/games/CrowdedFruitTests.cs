using Whale.Dichoptic.CrowdedFruit;

namespace Whale.Tests.Games;

public class CrowdedFruitTests
{
    const int FruitCount = 200;

    /// <summary>Time limit for a level, in seconds.</summary>
    const float TimeLimit = 180;

    // First, the child chooses how narrow the stripes in the background are. The button for wide ones is called 简单 (easy).
    readonly Play play = Play.Open(new CrowdedFruitScene()).Tap("简单").Wait(0.5f);

    yjzsgGameManager Game => play.Get<yjzsgGameManager>();
    List<yjzsgFruit> AllFruit => play.World.FindAll<yjzsgFruit>();

    /// <summary>The fruits in the crate that look like the sample picture. The child has to find them.</summary>
    List<yjzsgFruit> WantedFruit => AllFruit.FindAll(fruit => fruit.Node.Get<Picture>()!.Art == Game.targetFruitImage.Art);

    [Fact]
    public void Each_level_has_more_fruit_to_find_among_more_kinds()
    {
        (int Level, int WantedCount, int KindCount)[] levels =
            [(1, 5, 4), (2, 7, 4), (3, 9, 6), (4, 11, 6), (5, 13, 8), (6, 15, 8), (7, 15, 8)];
        play.Tap("开始");
        foreach (var (level, wantedCount, kindCount) in levels)
        {
            play.Wait(1);
            Assert.Contains($"第 {level} 关", play.Texts);
            Assert.Equal(FruitCount, AllFruit.Count);
            Assert.Equal(wantedCount, WantedFruit.Count);
            Assert.Equal(kindCount, AllFruit.Select(fruit => fruit.fruitType).Distinct().Count());

            for (var remaining = wantedCount; remaining > 0; remaining--)
            {
                Assert.Contains($"剩余: {remaining}", play.Texts);
                play.Tap(WantedFruit[0]);
            }
            play.Wait(1.2f).Tap("下一关");
        }
    }

    [Fact]
    public void A_wrong_fruit_gets_a_cross_unless_it_has_only_just_appeared()
    {
        play.Tap("开始").Wait(1);
        var wrongFruit = AllFruit.Except(WantedFruit).First();
        play.Tap(wrongFruit);
        Assert.Null(play.World.Find<Verdict>());

        play.Wait(1).Tap(wrongFruit);
        Assert.False(play.Get<Verdict>().IsCorrect);
        play.Wait(1.5f);
        Assert.Contains("剩余: 5", play.Texts);
        Assert.Equal(FruitCount, AllFruit.Count);
    }

    [Fact]
    public void The_clock_turns_red_when_less_than_30_seconds_are_left()
    {
        play.Tap("开始").Wait(TimeLimit - 30.5f); // The clock cuts off the half second.
        Assert.Equal("00:30", Clock.Text);
        Assert.Equal(Theme.White, Clock.Tint);
        play.Wait(1);
        Assert.Equal("00:29", Clock.Text);
        Assert.Equal(Theme.Red, Clock.Tint);
    }

    Label Clock => play.Get<RoundClock>().Node.Get<Label>()!;

    [Fact]
    public void A_level_can_be_repeated_when_its_time_is_up()
    {
        play.Tap("开始").Wait(1);
        play.Until(() => WantedFruit.Count == 0, () => play.Tap(WantedFruit[0]));
        play.Wait(1.2f).Tap("下一关");

        play.Wait(TimeLimit);
        Assert.Equal("00:00", Clock.Text);
        play.Wait(2).Tap("再试一次").Wait(1);
        Assert.Contains("第 2 关", play.Texts);
        Assert.Equal(7, WantedFruit.Count);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始").Wait(1), Act: child => child.TapNext(WantedFruit), Score: () => Game.Level);
}
