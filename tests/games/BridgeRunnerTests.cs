using Whale.Characters;
using Whale.Runners.BridgeRunner;

namespace Whale.Tests.Games;

public class BridgeRunnerTests
{
    [Fact]
    public void Who_looks_when_to_tap_gets_three_times_the_points_of_blind_taps()
    {
        var (looking, blind) = (0f, 0f);
        for (var seed = 1; seed <= 5; seed++)
        {
            looking += Run(seed, isLooking: true) / 5;
            blind += Run(seed, isLooking: false) / 5;
        }
        Assert.True(looking > 100 && looking > blind * 3, $"{looking} and {blind} points");
    }

    [Fact]
    public void A_run_after_a_fall_begins_anew()
    {
        var play = Play.Open(new BridgeRunnerScene()).Tap("开始");
        var game = play.The<jxqGameManager>();
        for (var round = 0; round < 3; round++)
        {
            while (game.IsPlaying) play.Frames(1);
            play.Tap(new Vector2(1200, 500)).Wait(2);
            Assert.Contains("扑通！", play.Texts);
            var nodes = play.World.FindAll<jxqPlaneController>().Count;
            play.Tap("再试一次").Wait(0.3f);
            Assert.Equal((true, 0), (game.IsPlaying, ScoreManager.Instance!.Score));
            Assert.InRange(play.World.FindAll<jxqPlaneController>().Count, nodes - 3, nodes + 3);
        }
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("小桥快跑", play.Texts);
    }

    /// <summary>Returns the points of a run, which ends after two minutes at most.</summary>
    static float Run(int seed, bool isLooking)
    {
        var play = Play.Open(new BridgeRunnerScene()).Tap("开始");
        var (game, bridge) = (play.The<jxqGameManager>(), play.The<Bridge>());
        var child = new Beginner(play, seed);
        jxqPlaneController? seen = null;
        var last = 0f;
        child.Play(120, () =>
        {
            var plane = bridge.NextMovingPlane;
            if (!isLooking) child.TapBlindly();
            if (!plane || !isLooking) return;
            var speed = seen == plane ? (plane.Deviation - last) * 10 : 0;
            (seen, last) = (plane, plane.Deviation);
            if (speed != 0 && MathF.Abs(last + speed * Beginner.Delay) < 0.4f) child.Tap(new Vector2(1200, 300));
        }, until: () => !game.IsPlaying);
        return ScoreManager.Instance!.Score;
    }
}
