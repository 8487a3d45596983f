using Whale.Runners.ColourBall;

namespace Whale.Tests.Games;

public class ColourBallTests
{
    readonly Play play = Play.Open(new ColourBallScene());
    readonly ColourBallPlayer player;

    public ColourBallTests() => player = new(play);

    JsGameManager Game => play.Get<JsGameManager>();
    JsPlayerController Ball => play.Get<JsPlayerController>();

    [Fact]
    public void A_child_who_looks_ahead_runs_much_further_than_blind_taps()
    {
        var looking = MeanDistance(player.SwipeToOwnColour);
        var tappingBlindly = MeanDistance(child => child.TapBlindly());
        var hammering = MeanDistance(child => child.Hammer(Key.Right));
        Assert.InRange(looking, 600, 3000);
        Assert.InRange(tappingBlindly, 10, 100);
        Assert.InRange(hammering, 10, 100);
    }

    /// <summary>Plays several runs and returns their mean distance.</summary>
    float MeanDistance(Action<SimulatedChild> act)
    {
        const int runs = 12;
        var totalDistance = 0f;
        for (var run = 0; run < runs; run++)
        {
            Game.Play();
            play.Frames(1);
            var child = new SimulatedChild(play, seed: run);
            child.Play(300, () => act(child), until: () => !Game.IsPlaying);
            totalDistance += Game.distance;
        }
        return totalDistance / runs;
    }

    [Fact]
    public void The_first_gate_keeps_the_balls_colour_and_each_gate_leaves_time_to_react()
    {
        play.Tap("开始").Wait(0.1f);
        var gates = play.World.FindAll<JsPlatform>();
        var firstGate = gates.MinBy(gate => gate.Node.Position.Z)!;
        Assert.Equal(Ball.currentColor, firstGate.platformColor);

        var targets = play.World.FindAll<JsTargetBall>();
        foreach (var gate in gates)
        {
            Assert.DoesNotContain(targets, target => IsTooClose(target, gate));
        }

        // No ball may be within 5 units in front of a gate or 22 units behind it. The limits leave room for rounding errors.
        static bool IsTooClose(JsTargetBall target, JsPlatform gate)
        {
            var offsetFromGate = target.Node.Position.Z - gate.Node.Position.Z; // negative in front of the gate
            return offsetFromGate is > -4.9f and < 21.9f;
        }
    }

    [Fact]
    public void The_ball_waits_for_the_first_swipe()
    {
        play.Tap("开始").Wait(20); // The ball soon stops in front of the first row.
        Assert.True(Game.IsPlaying);
        Assert.InRange(Game.currentSpeed, 10, 11); // still the initial speed
    }

    [Fact]
    public void A_ball_of_another_colour_ends_the_run_and_the_next_one_starts_afresh()
    {
        play.Tap("开始");
        var firstColor = Ball.currentColor;
        var dice = new Dice(1);
        play.Until(() => !Game.IsPlaying, SwipeAtRandom);
        var distance = Game.distance;
        play.Wait(1.5f);
        Assert.Contains($"{distance:0}m", play.Texts);
        Assert.True(distance > 25, $"The run ended after only {distance} m.");

        play.Tap("再玩一次").Frames(2);
        Assert.True(Game.IsPlaying);
        Assert.InRange(Game.distance, 0, 1);
        Assert.Equal(1, Game.scoreMultiplier);
        Assert.Equal(firstColor, Ball.currentColor);
        var firstRowZ = play.World.FindAll<JsTargetBall>().Min(target => target.Node.Position.Z);
        Assert.InRange(firstRowZ, 28, 51); // The first 28 units are free, and the first balls follow soon.

        void SwipeAtRandom() => play.Tap(dice.Pick([Key.Left, Key.Right])).Wait(1);
    }

    [Fact]
    public void The_back_key_pauses_the_run()
    {
        play.Tap("开始").Wait(1);
        play.Tap(Key.Escape).Wait(1);
        Assert.Contains("暂停", play.Texts);
        // The ball has rolled for one second, at 10 units per second.
        Assert.InRange(Ball.Node.Position.Z, 9, 11);

        play.Tap("继续").Wait(0.5f);
        Assert.InRange(Ball.Node.Position.Z, 14, 17);
    }

    [Fact]
    public void Another_window_pauses_the_run()
    {
        play.Tap("开始").Wait(1);
        play.World.ReportFocus(false);
        play.Wait(1);
        play.World.ReportFocus(true);
        play.Tap("返回菜单"); // This button is on the page that opens during a pause.
        Assert.Contains("开始", play.Texts);
    }

    /// <summary>A swipe counts as soon as it is long enough. If the finger then turns back, a new swipe begins.</summary>
    /// <param name="offsets">Horizontal offsets from the start of the swipe, to which the finger moves one after another.</param>
    /// <param name="lane">Lane to which the ball moves: 0 on the left, 2 on the right. The ball begins in the middle.</param>
    [Theory]
    [InlineData(new[] { 60f }, 2)]
    [InlineData(new[] { -60f }, 0)]
    [InlineData(new[] { 60f, 700f }, 2)] // one long swipe
    [InlineData(new[] { -60f, -700f, -640f }, 1)] // a long swipe to the left, then one back
    [InlineData(new[] { 60f, 0f }, 1)] // to the right and back
    [InlineData(new[] { 50f }, 1)] // too short
    public void A_swipe_of_any_speed_moves_the_ball_to_the_next_lane(float[] offsets, int lane)
    {
        play.Tap("开始").Wait(0.4f);
        var start = new Vector2(1200, 500);
        play.Down(start).Wait(0.6f); // Even after this rest, a movement counts as a swipe.
        foreach (var offset in offsets) play.MoveTo(start + new Vector2(offset, 0)).Wait(0.1f);
        Assert.Equal(lane, Ball.currentLane);
        play.Wait(0.5f);
        Assert.Equal(JsTrackGenerator.lanePositions[lane], Ball.Node.Position.X, 0.1f);
    }

    [Fact]
    public void A_long_slow_drag_moves_the_ball_by_only_one_lane()
    {
        play.Tap("开始").Wait(0.4f);
        play.Tap(Key.Left).Wait(0.4f);
        var finger = new Vector2(660, 500);
        play.Down(finger);
        for (var frame = 0; frame < World.UpdateRate; frame++)
        {
            finger.X += 10;
            play.MoveTo(finger);
        }
        Assert.Equal(1, Ball.currentLane);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play.Tap("开始"), Act: player.SwipeToOwnColour, Score: () => Game.distance) { IsOver = () => !Game.IsPlaying, Seconds = 300 };
}
