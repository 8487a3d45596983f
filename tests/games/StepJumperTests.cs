using Whale.Runners.StepJumper;

namespace Whale.Tests.Games;

public class StepJumperTests
{
    readonly Play play = Play.Open(new StepJumperScene()).Tap("开始");

    YbGameManager Game => play.Get<YbGameManager>();
    Node Penguin => Game.player.Node;

    internal GameTrial GameTrial => new(play, child => Hop(child, NextGap()), () => Penguin.Position2D.X) { IsOver = () => !Game.IsPlaying };

    [Fact]
    public void A_child_who_sees_the_next_gap_hops_on_and_random_hops_soon_fall()
    {
        var dice = new Dice(1);
        Assert.InRange(PlayRuns(child => Hop(child, NextGap())), 100, 500);
        Assert.InRange(PlayRuns(child => Hop(child, dice.Range(1, 3))), 1, 15);
        Assert.InRange(PlayRuns(child => child.TapBlindly()), 0, 15);
    }

    [Fact]
    public void A_row_begins_with_one_step_and_never_has_three_equal_gaps_in_a_row()
    {
        for (var round = 0; round < 20; round++)
        {
            var positions = Game.platformGenerator.Node.Children.Select(floe => floe.Position2D.X).ToList();
            var gaps = positions.Zip(positions.Skip(1), (from, to) => (to - from) / 2).ToList();
            Assert.Equal((-6, 1), (positions[0], gaps[0]));
            Assert.All(gaps, gap => Assert.True(gap is 1 or 2));
            Assert.DoesNotContain(Enumerable.Range(0, gaps.Count - 2), i => gaps[i] == gaps[i + 1] && gaps[i] == gaps[i + 2]);
            play.Tap(Key.Escape).Frames(2).Tap("开始");
        }
    }

    [Fact]
    public void Leaving_during_a_jump_or_a_fall_resets_the_next_run()
    {
        foreach (var seconds in new[] { 0.2f, 0.9f })
        {
            play.Tap(NextGap() == 1 ? Key.Right : Key.Left).Wait(seconds).Tap(Key.Escape).Wait(3);
            Assert.Equal((YbPlayer.startPosition, false), (Penguin.Position2D, Game.IsPlaying));
            play.Tap("开始");
        }
    }

    int NextGap() => Game.platformGenerator.PlatformAt(Penguin.Position2D.X + 2) is { } ? 1 : 2;

    void Hop(SimulatedChild child, int steps)
    {
        if (Penguin.Position2D.Y == 0) child.Tap(steps == 1 ? Game.oneStepButton : Game.twoStepButton);
    }

    /// <summary>Returns the mean distance of several runs, each at most two minutes long.</summary>
    float PlayRuns(Action<SimulatedChild> want)
    {
        const int runs = 5;
        var units = 0f;
        for (var run = 0; run < runs; run++)
        {
            var child = new SimulatedChild(play, seed: run);
            child.Play(120, () => want(child), until: () => !Game.IsPlaying);
            units += (Penguin.Position2D.X - YbPlayer.startPosition.X) / runs;
            Game.Play();
        }
        return units;
    }
}
