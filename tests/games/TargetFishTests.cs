using Whale.Dichoptic.TargetFish;

namespace Whale.Tests.Games;

public class TargetFishTests
{
    readonly Play play = Play.Open(new TargetFishScene()).Tap("简单").Wait(0.5f).Tap("开始").Wait(1);

    List<zchyFish> Fish => play.World.FindAll<zchyFish>();
    List<zchyFish> Wanted => Fish.FindAll(fish => fish.isTargetFish && fish.IsEnabled);

    internal GameTrial GameTrial => new(play, child => child.Tap(Wanted.FirstOrDefault()), () => play.Get<zchyGameManager>().currentLevel);

    [Fact]
    public void A_child_catches_even_fast_fish_and_blind_taps_win_no_level()
    {
        var child = new SimulatedChild(play);
        for (var level = 1; level <= 7; level++)
        {
            Assert.Contains($"第 {level} 关", play.Texts);
            var took = child.Play(60, () => child.Tap(Wanted.FirstOrDefault()), until: () => Wanted.Count == 0);
            Assert.InRange(took, 3, 30);
            play.Wait(1.5f).Tap("下一关").Wait(1);
        }
        child.Play(100, child.TapBlindly, until: () => play.Texts.Contains("再试一次"));
        play.Wait(1);
        Assert.All(Fish.FindAll(fish => fish.isTargetFish), fish => Assert.Equal(7.6f, MathF.Abs(fish.Node.LocalPosition2D.X), 0.01f));
        play.Tap("再试一次").Wait(1);
        Assert.Contains("第 8 关", play.Texts);
        Assert.Contains($"剩余目标：{Wanted.Count} 条", play.Texts);
    }

    [Fact]
    public void A_fish_can_be_caught_while_another_finger_is_down()
    {
        var count = Wanted.Count;
        play.Touch(1, new Vector2(1200, 5)).Touch(2, Wanted[0]).Lift(2);
        Assert.Equal(count - 1, Wanted.Count);
    }

    [Fact]
    public void A_slow_child_catches_fast_fish_after_a_lost_try()
    {
        var (game, child) = (play.Get<zchyGameManager>(), SimulatedChild.Slow(play));
        while (game.currentLevel < 7)
        {
            game.WinLevel();
            game.Play();
        }
        Assert.InRange((GameTrial with { Seconds = 240 }).Run(child, () => child.Tap(Wanted.FirstOrDefault())), 2, 10);
    }

    [Fact]
    public void Each_level_has_its_own_school_that_stays_in_the_tank()
    {
        foreach (var (level, count, fewest, most, seconds) in new[]
            { (1, 50, 5, 8, 60), (4, 70, 8, 12, 50), (7, 90, 10, 15, 45), (10, 100, 12, 15, 40), (12, 120, 12, 15, 40), (99, 150, 12, 15, 40) })
        {
            play.Until(() => play.Texts.Contains($"第 {level} 关"), () =>
            {
                play.Get<zchyGameManager>().WinLevel();
                play.Get<zchyGameManager>().Play();
                play.Frames(1);
            });
            Assert.Equal(seconds, play.Get<zchyGameManager>().clock.SecondsLeft, 1.1f);
            play.Wait(8);
            Assert.Equal(count, Fish.Count);
            Assert.InRange(Wanted.Count, fewest, most);
            var others = Fish.Except(Wanted).CountBy(fish => fish.Node.Get<Picture>()!.Art!).Select(kind => kind.Value).ToList();
            Assert.Equal(2, others.Count);
            Assert.InRange(others[0] - others[1], -1, 1);
            Assert.All(Fish, fish => Assert.True(MathF.Abs(fish.Node.LocalPosition2D.X) <= 9 && MathF.Abs(fish.Node.LocalPosition2D.Y) <= 4.5f));
        }
    }

    [Fact]
    public void A_wrong_fish_costs_nothing_and_a_found_one_counts_once()
    {
        var count = Wanted.Count;
        var other = Fish.Find(fish => !fish.isTargetFish && !Wanted.Exists(item => item.IsAt(fish.Node.Position2D, lateness: 1)))!;
        play.Tap(other).Tap(other);
        Assert.Equal(count, Wanted.Count);
        var position = play.World.Pointer.ScreenPositionOf(Wanted[0].Node);
        play.Tap(position).Tap(position);
        Assert.Contains($"剩余目标：{count - 1} 条", play.Texts);
    }
}
