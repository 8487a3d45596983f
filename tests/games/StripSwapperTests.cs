using Whale.Runners.StripSwapper;

namespace Whale.Tests.Games;

public class StripSwapperTests
{
    /// <summary>Maximum duration of a simulated run, in seconds.</summary>
    const float LongestRun = 400;

    // Distances of the monkey from the centre line of the bridge. The monkey runs above the bridge, or upside down below it.
    const float RunningDistance = 0.9f;
    const float JumpDistance = 2.8f;

    readonly Play play = Play.Open(new StripSwapperScene()).Tap("开始");

    kpPlayer Player => play.Get<kpPlayer>();
    Vector2 Position => Player.Node.Position2D;

    [Fact]
    public void A_child_who_looks_ahead_runs_for_minutes_and_blind_taps_soon_hit_a_stone()
    {
        var looking = MeanDuration(new StripSwapperPlayer(play).Dodge);
        var idle = MeanDuration(_ => { });
        var tappingBlindly = MeanDuration(child => child.TapBlindly());
        var hammering = MeanDuration(child => child.Hammer(Key.Space));
        Assert.InRange(looking, 100, LongestRun + 1);
        Assert.InRange(idle, 3, 20);
        Assert.InRange(tappingBlindly, 3, 20);
        Assert.InRange(hammering, 2, 30);
    }

    /// <summary>Plays several runs and returns their mean duration in seconds.</summary>
    float MeanDuration(Action<SimulatedChild> act)
    {
        const int runs = 6;
        var totalSeconds = 0f;
        for (var run = 0; run < runs; run++)
        {
            var child = new SimulatedChild(play, seed: run);
            totalSeconds += child.Play(LongestRun, () => act(child), until: () => Player.figure.HasFallen);
            if (!Player.figure.HasFallen) play.Tap(Key.Escape); // ends the run and opens the result page
            play.Wait(2).Tap("再试一次");
        }
        return totalSeconds / runs;
    }

    [Fact]
    public void The_monkey_switches_only_to_the_other_side_of_the_bridge()
    {
        play.Wait(1);
        AssertRunsAbove();
        play.Tap(Key.Up); // has no effect, because the monkey is already above the bridge
        AssertRunsAbove();

        play.Tap(Key.Down).Wait(0.2f);
        AssertRunsBelow();
        play.Tap(Key.Down);
        AssertRunsBelow();

        play.Tap(Key.Up).Wait(0.2f);
        AssertRunsAbove();
    }

    [Fact]
    public void Two_fingers_of_a_hand_switch_sides_once()
    {
        play.Wait(1);
        var button = play.World.Viewport.ScreenPositionOf(Player.downButton.Node);
        play.Touch(1, button).Wait(0.05f).Touch(2, button + new Vector2(50, 0)).Wait(0.1f);
        play.Lift(1).Lift(2).Wait(0.2f);
        AssertRunsBelow();
    }

    [Fact]
    public void The_monkey_jumps_away_from_the_bridge_and_cant_switch_sides_in_the_air()
    {
        play.Wait(1);
        play.Tap(Key.Space).Wait(0.4f);
        Assert.Equal(JumpDistance, Position.Y, 0.2f);
        play.Tap(Key.Down).Wait(0.5f);
        AssertRunsAbove();

        play.Tap(Key.Down).Wait(0.2f);
        play.Tap(Key.Space).Wait(0.4f);
        Assert.Equal(-JumpDistance, Position.Y, 0.2f);
        play.Tap(Key.Up).Wait(0.5f);
        AssertRunsBelow();
    }

    void AssertRunsAbove() => Assert.Equal(RunningDistance, Position.Y, 0.05f);

    void AssertRunsBelow() => Assert.Equal(-RunningDistance, Position.Y, 0.05f);

    [Fact]
    public void Time_on_other_pages_gives_no_points()
    {
        play.Tap(Key.Escape).Frames(2); // ends the run
        play.Tap(Key.Escape).Wait(5); // leads to the start page
        play.Tap("开始");
        Assert.Contains("分数: 0", play.Texts);
        play.Wait(2.2f);
        Assert.Contains("分数: 2", play.Texts);
    }

    [Fact]
    public void Each_second_scores_one_point_and_each_coin_ten()
    {
        var start = play.World.Time.Now;
        play.Until(() => Player.figure.HasFallen);
        // A point that is due in the very frame of the fall no longer counts.
        const double halfFrame = 0.5 / World.UpdateRate;
        var seconds = (int)(play.World.Time.Now - start - halfFrame);
        play.Wait(2);
        var score = play.Get<kpGameManager>().score;
        Assert.Contains($"YOUR SCORE: {score}", play.Texts);

        var coinPoints = score - seconds;
        var areFullTens = coinPoints > 0 && coinPoints % 10 == 0;
        Assert.True(areFullTens, $"The score is {score} after {seconds} seconds.");

        play.Tap("再试一次");
        Assert.Contains("分数: 0", play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: new StripSwapperPlayer(play).Dodge)
    {
        IsOver = () => Player.figure.HasFallen,
        Seconds = LongestRun,
    };
}
