using Whale.Characters;
using Whale.Runners.BridgeRunner;

namespace Whale.Tests.Games;

public class BridgeRunnerTests
{
    readonly Play play = Play.Open(new BridgeRunnerScene());

    /// <summary>The plank that the simulated child watches, with its last known position and movement.</summary>
    (jxqPlaneController? Plane, float Place, float Speed, float Reach) seen;

    jxqGameManager Game => play.Get<jxqGameManager>();

    internal GameTrial GameTrial => new(play.Tap("开始"), TapWhenItFits, () => ScoreManager.Instance!.Score) { IsOver = () => !Game.IsPlaying };

    [Fact]
    public void A_child_who_times_their_taps_scores_three_times_as_much_as_blind_taps()
    {
        var (looking, blind) = (0f, 0f);
        for (var seed = 1; seed <= 5; seed++)
        {
            looking += Play.WithSeed(seed, () => new BridgeRunnerTests()).Run(seed, isLooking: true) / 5;
            blind += Play.WithSeed(seed, () => new BridgeRunnerTests()).Run(seed, isLooking: false) / 5;
        }
        Assert.True(looking > 100 && looking > blind * 3, $"A child who looks scored {looking} points, and one who taps blindly {blind}.");
    }

    [Fact]
    public void A_tap_with_the_guide_hand_places_the_first_plank_correctly()
    {
        play.Tap("开始").Until(() => play.World.Find<GuideHand>() is { IsTapping: true });
        var before = ScoreManager.Instance!.Score;
        play.Tap(Key.Space);
        Assert.True(ScoreManager.Instance.Score > before);
    }

    [Fact]
    public void The_runner_waits_before_the_first_three_planks_of_each_run()
    {
        play.Tap("开始");
        for (var round = 0; round < 3; round++)
        {
            for (var plank = 0; plank < 3; plank++)
            {
                play.Wait(20);
                Assert.True(Game.IsPlaying);
                play.Tap(Key.Space);
            }
            play.Until(() => !Game.IsPlaying);
            play.Tap(new Vector2(1200, 500)).Wait(2);
            Assert.Contains("扑通！", play.Texts);
            var nodes = play.World.FindAll<jxqPlaneController>().Count;
            play.Tap("再试一次").Wait(0.3f);
            Assert.Equal((true, 0), (Game.IsPlaying, ScoreManager.Instance!.Score));
            Assert.InRange(play.World.FindAll<jxqPlaneController>().Count, nodes - 3, nodes + 3);
        }
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("小桥快跑", play.Texts);
    }

    [Fact]
    public void The_runner_gets_faster_with_each_group_of_sliding_planks()
    {
        var (bridge, runner) = (play.Tap("开始").Get<Bridge>(), play.Get<jxqPlayerController>().Node);
        var first = Speed();
        play.Until(() => bridge.PlaneAt(runner.Position) is { GroupCount: >= 20 }, () =>
        {
            var plane = bridge.NextMovingPlane;
            if (plane && MathF.Abs(plane.Deviation) < 0.2f) play.Tap(Key.Space);
            else if (play.Texts.Contains("再试一次")) play.Tap("再试一次");
            else play.Frames(1);
        });
        Assert.InRange(Speed(), first * 1.1f, first * 1.3f);

        float Speed()
        {
            var before = runner.Position;
            return Vector3.Distance(before, play.Frames(1).Get<jxqPlayerController>().Node.Position);
        }
    }

    /// <summary>Plays a run of at most two minutes and returns the score.</summary>
    float Run(int seed, bool isLooking)
    {
        var child = new SimulatedChild(play, seed);
        return GameTrial.Run(child, () =>
        {
            if (isLooking) TapWhenItFits(child);
            else child.TapBlindly();
        });
    }

    void TapWhenItFits(SimulatedChild child)
    {
        var plane = play.Get<Bridge>().NextMovingPlane;
        if (!plane) return;
        var x = plane.Deviation;
        if (seen.Plane != plane) seen = (plane, x, 0, float.PositiveInfinity);
        var speed = (x - seen.Place) * 10;
        seen = (plane, x, speed, speed * seen.Speed < 0 ? MathF.Abs(seen.Place) : seen.Reach);
        var soon = MathF.Abs(x + speed * child.Reaction);
        if (soon > seen.Reach) soon = MathF.Abs(seen.Reach * 2 - soon);
        if (speed != 0 && soon < 0.3f) child.Tap(new Vector2(1200, 300));
    }
}
