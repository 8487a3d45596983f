using Whale.Runners.ColourBall;

namespace Whale.Tests.Games;

public class ColourBallTests
{
    readonly Play play = Play.Open(new ColourBallScene());

    JsGameManager Game => play.Get<JsGameManager>();
    JsPlayerController Ball => play.Get<JsPlayerController>();

    internal GameTrial GameTrial => new(play.Tap("开始"), SwipeToOwnColour, () => Game.distance) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    /// <summary>A swipe counts as soon as it is long enough. If the finger then turns back, a new swipe begins.</summary>
    [Theory]
    [InlineData(new[] { 60f }, 2)]
    [InlineData(new[] { -60f }, 0)]
    [InlineData(new[] { 60f, 700f }, 2)]
    [InlineData(new[] { -60f, -700f, -640f }, 1)]
    [InlineData(new[] { 60f, 0f }, 1)]
    [InlineData(new[] { 50f }, 1)]
    public void A_swipe_of_any_speed_moves_the_ball_to_the_next_lane(float[] positions, int lane)
    {
        play.Tap("开始").Wait(0.4f).Down(new Vector2(1200, 500)).Wait(0.6f);
        foreach (var x in positions) play.MoveTo(new(1200 + x, 500)).Wait(0.1f);
        Assert.Equal(lane, Ball.currentLane);
        play.Wait(0.5f);
        Assert.Equal(lane * 3 - 3, Ball.Node.Position.X, 0.1f);
    }

    [Fact]
    public void A_child_who_looks_ahead_runs_much_further_than_blind_taps()
    {
        Assert.InRange(Run(SwipeToOwnColour), 400, 3000);
        Assert.InRange(Run(child => child.TapBlindly()), 10, 130);
        Assert.InRange(Run(child => child.Hammer(Key.Right)), 10, 130);

        float Run(Action<SimulatedChild> want)
        {
            const int runs = 6;
            var distance = 0f;
            for (var run = 0; run < runs; run++)
            {
                Game.Play();
                play.Frames(1);
                var child = new SimulatedChild(play, run);
                child.Play(300, () => want(child), until: () => !Game.IsPlaying);
                distance += Game.distance / runs;
            }
            return distance;
        }
    }

    void SwipeToOwnColour(SimulatedChild child)
    {
        if (child.IsBusy) return;
        var x = Ball.Node.Position.Z;
        // Distance that the ball rolls before the child reacts. The ball doesn't move while the guide hand is visible.
        var soon = Game.Step == 0 ? 0 : Game.currentSpeed * (child.Reaction + 0.1f);
        var row = play.World.FindAll<JsTargetBall>().Where(ball => ball.Node.Position.Z > x + soon)
            .GroupBy(ball => ball.Node.Position.Z).MinBy(row => row.Key)!;
        var gate = play.World.FindAll<JsPlatform>().Find(gate => gate.Node.Position.Z > x && gate.Node.Position.Z < row.Key);
        var color = gate ? gate.platformColor : Ball.currentColor;
        var offset = row.First(ball => ball.ballColor == color).Node.Position.X - (Ball.currentLane * 3 - 3);
        if (offset != 0) child.Tap(offset < 0 ? Key.Left : Key.Right);
    }

    [Fact]
    public void The_first_gate_keeps_the_balls_colour_and_each_gate_leaves_time_to_react()
    {
        play.Tap("开始").Wait(0.1f);
        var gates = play.World.FindAll<JsPlatform>();
        Assert.Equal(Ball.currentColor, gates.MinBy(gate => gate.Node.Position.Z)!.platformColor);
        foreach (var gate in gates)
            Assert.DoesNotContain(play.World.FindAll<JsTargetBall>(), ball => ball.Node.Position.Z - gate.Node.Position.Z is > -4.9f and < 12.9f);
    }

    [Fact]
    public void A_ball_of_another_colour_ends_the_run_and_the_next_one_starts_afresh()
    {
        play.Tap("开始");
        var color = Ball.currentColor;
        play.Wait(20);
        Assert.True(Game.IsPlaying, "The ball doesn't wait for the first swipe.");
        Assert.InRange(Game.currentSpeed, 10, 11);
        play.Until(() => !Game.IsPlaying, () => play.Tap(new Dice(Game.World.Time.Frame).Pick([Key.Left, Key.Right])).Wait(1));
        var distance = Game.distance;
        play.Wait(1.5f);
        Assert.Contains($"{distance:0}m", play.Texts);
        Assert.True(distance > 25, $"The run ended after only {distance} m.");

        play.Tap("再玩一次").Frames(2);
        Assert.True(Game.IsPlaying);
        Assert.InRange(Game.distance, 0, 1);
        Assert.Equal((1, color), (Game.scoreMultiplier, Ball.currentColor));
        Assert.InRange(play.World.FindAll<JsTargetBall>().Min(ball => ball.Node.Position.Z), 28, 51);
    }

    [Fact]
    public void The_back_key_or_another_window_pauses_the_run()
    {
        play.Tap("开始").Wait(1).Tap(Key.Escape).Wait(1);
        Assert.Contains("暂停", play.Texts);
        Assert.InRange(Ball.Node.Position.Z, 9, 11);
        play.Tap("继续").Wait(0.5f);
        Assert.InRange(Ball.Node.Position.Z, 14, 17);
        play.World.Focus(false);
        play.Wait(1).World.Focus(true);
        play.Tap("返回菜单").Get("开始");
    }
}
