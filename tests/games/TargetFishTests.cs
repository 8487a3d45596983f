using SkiaSharp;
using Whale.Dichoptic.TargetFish;

namespace Whale.Tests.Games;

public class TargetFishTests
{
    // First, the child chooses how narrow the stripes in the background are. The button for wide ones is called 简单 (easy).
    readonly Play play = Play.Open(new TargetFishScene()).Tap("简单").Wait(0.5f).Tap("开始").Wait(1);

    zchyGameManager Game => play.Get<zchyGameManager>();
    List<zchyFish> AllFish => play.World.FindAll<zchyFish>();

    /// <summary>The fish that the child still has to find.</summary>
    List<zchyFish> WantedFish => AllFish.FindAll(fish => fish.isTargetFish && fish.IsEnabled);

    [Fact]
    public void A_child_catches_even_fast_fish()
    {
        var child = new SimulatedChild(play);
        for (var level = 1; level <= 7; level++)
        {
            Assert.Contains($"第 {level} 关", play.Texts);
            var seconds = child.Play(60, () => TapWantedFish(child), until: () => WantedFish.Count == 0);
            Assert.InRange(seconds, 3, 30);
            play.Wait(1.5f).Tap("下一关").Wait(1);
        }
    }

    [Fact]
    public void Blind_taps_soon_lose_a_level_and_the_missed_fish_are_shown()
    {
        // The missed fish line up this far from the middle of the screen, on both sides of the result page.
        const float missedFishX = 7.6f;

        SkipToLevel(8);
        var blindPlayer = new SimulatedChild(play);
        blindPlayer.Play(300, blindPlayer.TapBlindly, until: () => play.Texts.Contains("再试一次"));
        // One in eight blind players is lucky enough to win the first level.
        var lostLevel = Game.currentLevel;
        Assert.InRange(lostLevel, 8, 9);
        play.Wait(1);
        var missedFish = AllFish.FindAll(fish => fish.isTargetFish);
        Assert.All(missedFish, fish => Assert.Equal(missedFishX, MathF.Abs(fish.Node.LocalPosition2D.X), 0.01f));

        play.Tap("再试一次").Wait(1);
        Assert.Contains($"第 {lostLevel} 关", play.Texts);
        Assert.Contains($"剩余目标：{WantedFish.Count} 条", play.Texts);
    }

    void SkipToLevel(int level)
    {
        while (Game.currentLevel < level)
        {
            Game.WinLevel();
            Game.Play();
            play.Frames(1);
        }
    }

    [Fact]
    public void A_fish_can_be_caught_while_another_finger_is_down()
    {
        var count = WantedFish.Count;
        var edgeOfScreen = new Vector2(1200, 5);
        play.Touch(1, edgeOfScreen).Touch(2, WantedFish[0]).Lift(2);
        Assert.Equal(count - 1, WantedFish.Count);
    }

    [Fact]
    public void A_fish_is_caught_where_it_was_a_second_ago_even_if_it_has_turned()
    {
        // From this level on, each fish turns every 2 to 5 s.
        SkipToLevel(10);
        for (var i = 0; i < 10; i++)
        {
            var fish = WantedFish[0];
            var position = play.World.Viewport.ScreenPositionOf(fish.Node);
            play.Wait(1).Tap(position);
            Assert.DoesNotContain(fish, WantedFish);
        }
    }

    [Fact]
    public void Even_a_slow_child_wins_levels_with_fast_fish()
    {
        var child = SimulatedChild.Slow(play);
        SkipToLevel(7);
        var trial = StartTrial() with { Seconds = 240 };
        var levelsWon = trial.Run(child, () => TapWantedFish(child));
        Assert.InRange(levelsWon, 6, 12);
    }

    /// <param name="fishCount">Number of all fish in the tank.</param>
    /// <param name="minWanted">Smallest number of fish that the child has to find.</param>
    /// <param name="maxWanted">Largest number of fish that the child has to find.</param>
    /// <param name="seconds">Time limit of the level.</param>
    [Theory]
    [InlineData(1, 50, 5, 8, 60)]
    [InlineData(4, 70, 8, 12, 50)]
    [InlineData(7, 90, 10, 15, 45)]
    [InlineData(10, 100, 12, 15, 40)]
    [InlineData(12, 120, 12, 15, 40)]
    [InlineData(99, 150, 12, 15, 40)]
    public void Each_level_has_its_own_school_that_stays_in_the_tank(int level, int fishCount, int minWanted, int maxWanted, int seconds)
    {
        SkipToLevel(level);
        Assert.Contains($"第 {level} 关", play.Texts);
        Assert.Equal(seconds, Game.clock.SecondsLeft, 1.1f);

        play.Wait(8);
        Assert.Equal(fishCount, AllFish.Count);
        Assert.InRange(WantedFish.Count, minWanted, maxWanted);

        // There are almost equally many fish of the two other kinds.
        var otherKinds = AllFish.Except(WantedFish).GroupBy(fish => fish.Node.Get<Picture>()!.Art);
        var otherCounts = otherKinds.Select(kind => kind.Count()).ToList();
        Assert.Equal(2, otherCounts.Count);
        Assert.InRange(otherCounts[0] - otherCounts[1], -1, 1);

        foreach (var fish in AllFish)
        {
            Assert.InRange(fish.Node.LocalPosition2D.X, -9, 9);
            Assert.InRange(fish.Node.LocalPosition2D.Y, -4.5f, 4.5f);
        }
    }

    [Fact]
    public void Even_a_weak_eye_can_tell_the_kinds_of_fish_apart()
    {
        var kinds = AllFish.Select(fish => fish.Node.Get<Picture>()!.Art!).Distinct();
        var pictures = kinds.Select(LookToWeakEye).ToList();
        Assert.Equal(3, pictures.Count);
        AssertDifferClearly(pictures[0], pictures[1]);
        AssertDifferClearly(pictures[0], pictures[2]);
        AssertDifferClearly(pictures[1], pictures[2]);

        static void AssertDifferClearly(Color[] one, Color[] other)
        {
            const float clearContrast = 2;
            var contrasts = one.Zip(other, Contrast.Between);
            var differentPixels = contrasts.Count(contrast => contrast > clearContrast);
            Assert.InRange(differentPixels, one.Length / 10, one.Length);
        }
    }

    /// <summary>Returns the pixels of a picture in which each pixel is the smallest detail that a weak eye can see.</summary>
    static Color[] LookToWeakEye(Art fish)
    {
        // From half a metre away, an eye with an acuity of 0.1 sees details of 1.5 mm. On a small laptop, a fish is 20 mm wide.
        const int visibleDetails = 14;
        using var picture = SKBitmap.Decode(fish.ToPng(width: visibleDetails));
        return [.. picture.Pixels.Select(ColorOf)];

        static Color ColorOf(SKColor pixel) => new(pixel.Red / 255f, pixel.Green / 255f, pixel.Blue / 255f);
    }

    [Fact]
    public void A_wrong_fish_costs_nothing()
    {
        var count = WantedFish.Count;
        var otherFish = AllFish.Find(fish => !fish.isTargetFish && !IsNearWantedFish(fish))!;
        play.Tap(otherFish).Tap(otherFish);
        Assert.Equal(count, WantedFish.Count);

        // A tap still catches a wanted fish that was there a moment ago.
        bool IsNearWantedFish(zchyFish fish) => WantedFish.Exists(wanted => wanted.IsAt(fish.Node.Position2D));
    }

    [Fact]
    public void A_fish_that_is_tapped_twice_counts_once()
    {
        var count = WantedFish.Count;
        var position = play.World.Viewport.ScreenPositionOf(WantedFish[0].Node);
        play.Tap(position).Tap(position);
        Assert.Contains($"剩余目标：{count - 1} 条", play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: TapWantedFish, Score: () => Game.currentLevel);

    void TapWantedFish(SimulatedChild child)
    {
        if (WantedFish.Count > 0) child.Tap(WantedFish[0]);
    }
}
