using Whale.Characters;
using Whale.Runners.BridgeRunner;

namespace Whale.Tests.Games;

public class BridgeRunnerTests
{
    /// <summary>The simulated child looks at the screen this many times per second.</summary>
    const float LooksPerSecond = 10;

    /// <summary>A plank snaps into place if it is stopped within this distance of the middle.</summary>
    const float SnapDistance = 0.3f;

    /// <summary>A position without a button. A tap anywhere stops the next plank.</summary>
    static readonly Vector2 Anywhere = new(1200, 300);

    readonly Play play = Play.Open(new BridgeRunnerScene());

    // The simulated child watches a sliding plank, and remembers this about it.
    jxqPlaneController? watchedPlank;
    float lastDeviation;
    float lastSpeed;

    /// <summary>Distance from the middle at which the plank turns back, or infinity if the child hasn't seen it yet.</summary>
    float turningDistance;

    jxqGameManager Game => play.Get<jxqGameManager>();

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play.Tap("开始"), Act: TapWhenItFits, Score: () => ScoreManager.Instance!.Score) { IsOver = () => !Game.IsPlaying };

    [Fact]
    public void A_child_who_times_their_taps_scores_three_times_as_much_as_blind_taps()
    {
        var looking = MeanScore(isLooking: true);
        var blind = MeanScore(isLooking: false);
        Assert.True(looking > 100 && looking > blind * 3, $"A child who looks scored {looking} points, and one who taps blindly {blind}.");

        static float MeanScore(bool isLooking) => Enumerable.Range(1, 5).Average(seed =>
        {
            // Another instance of this class opens another game, here with its own seed.
            var newTests = Play.WithSeed(seed, () => new BridgeRunnerTests());
            return newTests.PlayRun(seed, isLooking);
        });
    }

    /// <summary>Plays a run of at most two minutes and returns the score.</summary>
    float PlayRun(int seed, bool isLooking)
    {
        var child = new SimulatedChild(play, seed);
        var trial = StartTrial();
        return trial.Run(child, () =>
        {
            if (isLooking) trial.Act(child);
            else child.TapBlindly();
        });
    }

    /// <summary>Taps if the plank will be in the middle by the time the child's finger is down.</summary>
    void TapWhenItFits(SimulatedChild child)
    {
        var plank = play.Get<Bridge>().NextMovingPlank;
        if (!plank) return;
        var deviation = plank.Deviation;
        if (watchedPlank != plank)
        {
            watchedPlank = plank;
            lastDeviation = deviation;
            lastSpeed = 0;
            turningDistance = float.PositiveInfinity;
        }

        var speed = (deviation - lastDeviation) * LooksPerSecond;
        var hasTurnedBack = speed * lastSpeed < 0;
        if (hasTurnedBack) turningDistance = MathF.Abs(lastDeviation);
        lastDeviation = deviation;
        lastSpeed = speed;

        // Distance of the plank from the middle by the time the finger is down.
        var expectedDistance = MathF.Abs(deviation + speed * child.Reaction);
        // A plank that turns at 2, and would otherwise get to 2.5 before the tap, comes back to 1.5 instead.
        var distanceBeyondTurn = expectedDistance - turningDistance;
        if (distanceBeyondTurn > 0) expectedDistance = MathF.Abs(turningDistance - distanceBeyondTurn);
        if (speed != 0 && expectedDistance < SnapDistance) child.Tap(Anywhere);
    }

    [Fact]
    public void The_demos_hand_taps_when_the_sliding_plank_is_in_the_gap()
    {
        const float plankX = 110; // relative to the middle of the demo
        var screenshot = play.Wait(0.95f).Screenshot(); // just before the tap
        var demoCenter = play.World.Pointer.ScreenPositionOf(play.Get<Demo>().Node);

        // The plank is 90 points high, so it covers both points only if it is almost in place.
        Assert.Equal(Theme.Coral, ColorAt(y: 20));
        Assert.Equal(Theme.Coral, ColorAt(y: -20));

        Color ColorAt(float y) => screenshot[(int)(demoCenter.X + plankX), (int)(Screen.Size.Y - demoCenter.Y - y)];
    }

    [Fact]
    public void A_tap_with_the_guide_hand_places_the_first_plank_correctly()
    {
        play.Tap("开始").Until(() => play.World.Find<GuideHand>() is { IsPressing: true });
        var scoreBefore = ScoreManager.Instance!.Score;
        play.Tap(Key.Space);
        Assert.True(ScoreManager.Instance.Score > scoreBefore);
    }

    [Fact]
    public void The_runner_waits_before_the_first_three_planks_of_each_run()
    {
        play.Tap("开始");
        for (var run = 0; run < 3; run++)
        {
            for (var plank = 0; plank < 3; plank++)
            {
                play.Wait(20); // much longer than the runner needs to the next sliding plank
                Assert.True(Game.IsPlaying);
                play.Tap(Key.Space);
            }

            // After the third plank, the runner waits no more.
            play.Until(() => !Game.IsPlaying);
            // A tap that comes too late must not keep the result page from opening.
            play.Tap(Anywhere).Wait(2);
            Assert.Contains("扑通！", play.Texts);

            var oldPlankCount = play.World.FindAll<jxqPlaneController>().Count;
            play.Tap("再试一次").Wait(0.3f);
            Assert.True(Game.IsPlaying);
            Assert.Equal(0, ScoreManager.Instance!.Score);
            // The old bridge is gone, so there aren't more planks than before.
            var newPlankCount = play.World.FindAll<jxqPlaneController>().Count;
            Assert.InRange(newPlankCount, oldPlankCount - 3, oldPlankCount + 3);
        }
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("小桥快跑", play.Texts);
    }

    [Fact]
    public void The_runner_gets_faster_with_each_group_of_sliding_planks()
    {
        play.Tap("开始");
        var bridge = play.Get<Bridge>();
        var runner = play.Get<jxqPlayerController>().Node;
        var firstStep = NextStep();
        play.Until(() => bridge.PlankAt(runner.Position) is { GroupsSoFar: >= 20 }, StopPlankOrRestart);
        // Each group adds 0.04 to the initial speed of 5, so 20 groups make the runner 16 % faster.
        Assert.InRange(NextStep(), firstStep * 1.1f, firstStep * 1.3f);

        void StopPlankOrRestart()
        {
            var plank = bridge.NextMovingPlank;
            if (plank && MathF.Abs(plank.Deviation) < 0.2f) play.Tap(Key.Space);
            else if (play.Texts.Contains("再试一次")) play.Tap("再试一次");
            else play.Frames(1);
        }

        // Returns the distance that the runner covers in one frame.
        float NextStep()
        {
            var start = runner.Position;
            play.Frames(1);
            return Vector3.Distance(start, runner.Position);
        }
    }
}
