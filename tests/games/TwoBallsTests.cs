using Whale.Characters;
using Whale.Jumps.TwoBalls;

namespace Whale.Tests.Games;

public class TwoBallsTests
{
    readonly Play play = Play.Open(new TwoBallsScene());

    static int Score => ScoreManager.Instance!.Score;
    sqtzPlayerController Balls => play.Get<sqtzGameManager>().playerController;

    [Fact]
    public void A_child_who_waits_until_the_balls_fit_gets_much_further_than_blind_taps()
    {
        var looking = AverageScore(new TwoBallsPlayer(play).HopOrFall);
        var tappingBlindly = AverageScore(child => child.TapBlindly());
        var idle = AverageScore(_ => { });
        Assert.True(looking > 15, $"A child who looks passed only {looking} obstacles.");
        Assert.InRange(tappingBlindly, 0, looking / 3);
        Assert.InRange(idle, 0, looking / 3);
    }

    float AverageScore(Action<SimulatedChild> act)
    {
        const int runs = 8;
        var totalScore = 0;
        for (var seed = 1; seed <= runs; seed++) totalScore += PlayRun(act, seed);
        return (float)totalScore / runs;
    }

    /// <summary>Plays a run of at most three minutes and returns the score.</summary>
    int PlayRun(Action<SimulatedChild> act, int seed)
    {
        play.Tap("开始");
        var child = new SimulatedChild(play, seed);
        child.Play(180, () => act(child), until: () => !Balls.isAlive);
        var score = Score;
        play.Until(() => play.Texts.Contains("开始"), act: GoBack);
        return score;
    }

    void GoBack() => play.Tap(Key.Escape).Wait(0.5f);

    [Fact]
    public void A_run_ends_at_an_obstacle_and_the_next_one_starts_afresh()
    {
        play.Tap("开始");
        play.Until(() => !Balls.isAlive, act: () => play.Tap(Key.Space));
        play.Wait(1.5f).Tap("再试一次").Frames(2);
        Assert.True(Balls.isAlive);
        Assert.Equal(0, Score);
        var startY = sqtzPlayerController.StartPosition.Y;
        Assert.Equal(startY, Balls.Node.Position.Y, 0.2f);

        // The balls fall, so the first gate is the highest one.
        const float firstGateDistance = 5;
        var firstGateY = play.World.FindAll<sqtzObstacleController>().Max(obstacle => obstacle.Node.Position.Y);
        Assert.Equal(startY - firstGateDistance, firstGateY);
    }

    [Fact]
    public void The_back_key_leads_from_a_run_to_its_result_and_then_to_the_first_page()
    {
        play.Tap("开始").Wait(0.5f);
        GoBack();
        Assert.Contains("再试一次", play.Texts);
        var position = Balls.Node.Position;
        play.Wait(0.5f);
        Assert.Equal(position, Balls.Node.Position);

        GoBack();
        Assert.Contains("双球转转", play.Texts);
    }

    /// <summary>A scene can set both speeds.</summary>
    [Theory]
    [InlineData(60, 4)] // the usual speeds
    [InlineData(30, 4)]
    [InlineData(60, 6)]
    public void The_balls_wait_above_a_narrow_gate_for_the_tap_that_leads_them_through(float angularSpeed, float moveSpeed)
    {
        Balls.angularSpeed = angularSpeed;
        Balls.moveSpeed = moveSpeed;
        play.Tap("开始");
        play.Until(() => Balls.isWaiting);
        var passedObstacles = Score;
        play.Wait(5);
        Assert.True(Balls.isAlive);
        Assert.True(Balls.isWaiting);

        play.Tap(Key.Space).Until(() => Score > passedObstacles || !Balls.isAlive);
        Assert.True(Balls.isAlive);
    }

    [Theory]
    [InlineData(59.95)]
    [InlineData(75)]
    [InlineData(143.98)]
    public void A_tap_lifts_the_balls_equally_high_on_any_display(double refreshRate)
    {
        const float usualLift = 1.51f; // on a display with 60 Hz
        play.Tap("开始").Wait(0.5f);
        var heightBeforeTap = Balls.Node.Position.Y;
        play.World.Input.Press(Key.Space);
        do play.Frame(1 / refreshRate);
        while (Balls.Speed > 0);
        Assert.Equal(usualLift, Balls.Node.Position.Y - heightBeforeTap, tolerance: 0.03f);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Tap("开始");
        return new(play, Act: new TwoBallsPlayer(play).HopOrFall, Score: () => Score) { IsOver = () => !Balls.isAlive };
    }
}
