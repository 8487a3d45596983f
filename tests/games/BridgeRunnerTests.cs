using Whale.Characters;
using Whale.Runners.BridgeRunner;

namespace Whale.Tests.Games;

public class BridgeRunnerTests
{
    readonly Play play = Play.Open(new BridgeRunnerScene());
    readonly BridgeRunnerPlayer player;

    public BridgeRunnerTests() => player = new(play);

    jxqGameManager Game => play.Get<jxqGameManager>();

    [Fact]
    public void A_child_who_times_their_taps_scores_three_times_as_much_as_blind_taps()
    {
        var looking = MeanScore((child, trial) => trial.Act(child));
        var blind = MeanScore((child, _) => child.TapBlindly());
        Assert.True(looking > 80, $"A child who looks scored only {looking} points.");
        Assert.True(looking > 3 * blind, $"A child who looks scored {looking} points, and one who taps blindly {blind}.");
    }

    static float MeanScore(Action<SimulatedChild, GameTrial> act)
    {
        const int runs = 15;
        var totalScore = 0f;
        for (var seed = 1; seed <= runs; seed++)
        {
            // Another instance of this class opens another game, here with its own seed.
            var trial = Play.WithSeed(seed, () => new BridgeRunnerTests().StartTrial());
            var child = new SimulatedChild(trial.Play, seed);
            totalScore += trial.Run(child, () => act(child, trial));
        }
        return totalScore / runs;
    }

    [Fact]
    public void The_demos_hand_taps_when_the_sliding_plank_is_in_the_gap()
    {
        const float plankX = 110; // relative to the middle of the demo
        play.Wait(0.95f); // until just before the tap
        var screenshot = play.Screenshot();
        var demoCenter = play.World.Viewport.ScreenPositionOf(play.Get<Demo>().Node);

        // The plank is 90 points high, so it covers both points only if it is almost in place.
        Assert.Equal(Theme.Coral, ColorAt(y: 20));
        Assert.Equal(Theme.Coral, ColorAt(y: -20));

        // Returns the colour at a height above the middle of the demo.
        Color ColorAt(float y)
        {
            var column = demoCenter.X + plankX;
            var row = Screen.Size.Y - demoCenter.Y - y; // A screenshot's rows begin at the top.
            return screenshot[(int)column, (int)row];
        }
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
            StopThreePlanksAndFall();
            play.Wait(2).Tap("再试一次").Wait(0.3f);
        }
    }

    /// <summary>Stops the three planks before which the runner waits. At the next one, the runner falls into the water.</summary>
    void StopThreePlanksAndFall()
    {
        StopThreePlanks();
        play.Until(() => !Game.IsPlaying);
    }

    void StopThreePlanks()
    {
        for (var plank = 0; plank < 3; plank++)
        {
            play.Wait(20); // much longer than the runner needs to the next sliding plank
            Assert.True(Game.IsPlaying);
            play.Tap(Key.Space);
        }
    }

    /// <summary>
    /// Begins a run on a bridge without corners, and stops the three planks before which the runner waits. The planks slide so little that
    /// each tap stops them in the right place.
    /// </summary>
    Bridge PassThreePlanksOfStraightBridge()
    {
        const int manyPlanks = 1000; // until the first corner
        var bridge = play.Get<Bridge>();
        bridge.minPlaneNumber = manyPlanks;
        bridge.maxPlaneNumber = manyPlanks;
        bridge.maxFluctuationRange = 0.2f;
        bridge.Lay(isWinter: false);
        play.Tap("开始");
        StopThreePlanks();
        return bridge;
    }

    /// <summary>
    /// Changes how the next two planks slide. The runner can cross the first one even if nobody stops it. The second one stays far outside
    /// for a long time.
    /// </summary>
    (jxqPlaneController First, jxqPlaneController Second) MoveSecondPlankFarOutside(Bridge bridge)
    {
        play.Until(() => bridge.NextMovingPlank);
        var first = bridge.NextMovingPlank!;
        var second = bridge.PlankAt(first.Home + first.Direction * Bridge.PlankLength)!;
        first.Move(amplitude: 0, seconds: 100, startsOnRight: true);
        second.Move(amplitude: 5, seconds: 100, startsOnRight: true);
        return (first, second);
    }

    [Fact]
    public void A_late_tap_for_a_missed_plank_doesnt_stop_the_next_one_too_far_outside()
    {
        var bridge = PassThreePlanksOfStraightBridge();
        var (_, nextPlank) = MoveSecondPlankFarOutside(bridge);
        play.Until(() => bridge.NextMovingPlank == nextPlank);
        play.Wait(0.3f).Tap(Key.Space);
        Assert.True(nextPlank.IsMoving);
        play.Wait(0.5f).Tap(Key.Space);
        Assert.False(nextPlank.IsMoving);
    }

    [Fact]
    public void The_second_tap_of_a_double_tap_doesnt_stop_the_next_plank_too_far_outside()
    {
        var bridge = PassThreePlanksOfStraightBridge();
        var (tappedPlank, nextPlank) = MoveSecondPlankFarOutside(bridge);
        play.Until(() => nextPlank.IsVisible).Tap(Key.Space);
        Assert.False(tappedPlank.IsMoving);
        play.Until(() => bridge.NextMovingPlank == nextPlank).Tap(Key.Space);
        Assert.True(nextPlank.IsMoving);
    }

    [Fact]
    public void A_tap_that_comes_too_late_doesnt_keep_the_result_page_from_opening()
    {
        play.Tap("开始");
        StopThreePlanksAndFall();
        play.Tap(BridgeRunnerPlayer.Anywhere).Wait(2);
        Assert.Contains("再试一次", play.Texts);
    }

    [Fact]
    public void The_next_run_has_a_new_bridge_and_no_points()
    {
        play.Tap("开始");
        StopThreePlanksAndFall();
        play.Wait(2);
        var oldPlankCount = play.World.FindAll<jxqPlaneController>().Count;
        play.Tap("再试一次").Wait(0.3f);
        Assert.True(Game.IsPlaying);
        Assert.Equal(0, ScoreManager.Instance!.Score);
        // The old bridge is gone, so there are about as many planks as before. They are added in small groups.
        const int largestGroup = 3;
        var newPlankCount = play.World.FindAll<jxqPlaneController>().Count;
        Assert.InRange(newPlankCount, oldPlankCount - largestGroup, oldPlankCount + largestGroup);
    }

    [Fact]
    public void The_back_key_leads_from_a_run_to_its_result_and_then_to_the_first_page()
    {
        play.Tap("开始").Wait(0.5f);
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("再试一次", play.Texts);
        var runner = play.Get<jxqPlayerController>().Node;
        var position = runner.Position;
        play.Wait(0.5f);
        Assert.Equal(position, runner.Position);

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
        var laterStep = NextStep();
        // Each group adds 0.04 to the initial speed of 5, so 20 groups make the runner 16 % faster.
        Assert.InRange(laterStep, firstStep * 1.1f, firstStep * 1.3f);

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

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play.Tap("开始"), Act: player.TapWhenItFits, Score: () => ScoreManager.Instance!.Score) { IsOver = () => !Game.IsPlaying };
}
