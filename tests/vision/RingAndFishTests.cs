using Whale.Vision.RedBlue;
using Whale.Vision.RingAndFish;

namespace Whale.Tests.Vision;

/// <summary>
/// Tests the exercise in which the child catches fish with a ring. Each eye sees its own copy of the ring. Two eye tests before the game
/// measure how far these copies may move apart.
/// </summary>
public class RingAndFishTests
{
    /// <summary>"Now measuring the range of convergence": the text on the page before the first eye test.</summary>
    const string FirstTestText = "当前检测集合范围";

    /// <summary>"Now measuring the range of divergence": the text on the page before the second eye test.</summary>
    const string SecondTestText = "当前检测散开范围";

    /// <summary>The button with which the child can repeat the eye tests during a round.</summary>
    const string RepeatTestsText = "重新检测";

    /// <summary>Seconds from the start of an eye test until an answer counts. The pictures don't move yet.</summary>
    const float SecondsToEarliestAnswer = 0.78f;

    readonly Play play = Calibration.OpenMeasured(new RingAndFishScene());
    readonly RingAndFishPlayer player;

    public RingAndFishTests() => player = new(play);

    jhtyGameManager Game => play.Get<jhtyGameManager>();
    List<jhtyFish> Fish => play.World.FindAll<jhtyFish>();
    bool IsHandVisible => play.World.Find<GuideHand>();

    [Fact]
    public void A_text_says_which_range_is_measured_next()
    {
        Assert.Contains(FirstTestText, play.Texts);
        play.CompleteEyeTest();
        Assert.Contains(SecondTestText, play.Texts);
    }

    [Fact]
    public void The_copies_of_the_ring_separate_half_as_far_in_the_game_as_in_the_test()
    {
        const float convergeSeconds = 3;
        const float divergeSeconds = 1;
        play.CompleteEyeTests(convergeSeconds, divergeSeconds);
        const float measuredConvergence = convergeSeconds * RangeTest.DefaultSpeed;
        const float measuredDivergence = divergeSeconds * RangeTest.DefaultSpeed;

        var offsets = RecordRingOffsets();
        Assert.Equal(measuredConvergence / 2, offsets.Max(), tolerance: 3f);
        Assert.Equal(-measuredDivergence / 2, offsets.Min(), tolerance: 3f);
    }

    [Fact]
    public void A_pause_in_an_eye_test_doesnt_change_its_result()
    {
        const float secondsBeforePause = 2;
        const float secondsAfterPause = 1;
        var pauseButton = play.Get<RangeTest>().PauseButton;
        play.StartEyeTest().Wait(RangeTest.FusionSeconds + secondsBeforePause);
        play.Tap(pauseButton).Wait(5);
        play.Tap(pauseButton).Wait(secondsAfterPause);
        play.ReportDoubleVision();
        play.CompleteEyeTest();
        play.Wait(RangeTest.SecondsBeforeGame);

        const float measuredConvergence = (secondsBeforePause + secondsAfterPause) * RangeTest.DefaultSpeed;
        var offsets = RecordRingOffsets();
        Assert.Equal(measuredConvergence / 2, offsets.Max(), tolerance: 3f);
    }

    /// <summary>
    /// Records for six seconds how far the two copies of the ring are from its middle. Offsets are positive while the eyes converge, and
    /// negative while they diverge.
    /// </summary>
    List<float> RecordRingOffsets()
    {
        var copies = Game.ring.copies;
        Assert.Equal(Eye.Left, copies.Blue.Eye);
        Assert.Equal(Eye.Right, copies.Red.Eye);

        var offsets = new List<float>();
        for (var i = 0; i < 60; i++)
        {
            play.Wait(0.1f);
            // The left eye looks at the blue copy. While this copy is on the right, the eyes converge.
            var offset = copies.Blue.Node.LocalPosition.X;
            Assert.Equal(-offset, copies.Red.Node.LocalPosition.X);
            offsets.Add(offset);
        }
        return offsets;
    }

    [Fact]
    public void A_child_who_catches_nothing_for_twenty_seconds_can_repeat_the_eye_tests()
    {
        play.CompleteEyeTests().Wait(15);
        Assert.DoesNotContain(RepeatTestsText, play.Texts);
        play.Wait(6);
        var ring = Game.ring.Node;
        var ringPosition = ring.Position2D;
        play.Tap(RepeatTestsText);
        Assert.Equal(ringPosition, ring.Position2D);
        play.Wait(0.6f).Tap(RepeatTestsText); // The second tap confirms the first.
        Assert.Contains(FirstTestText, play.Texts);
    }

    [Fact]
    public void Going_back_ends_the_round_and_leads_to_the_eye_tests()
    {
        play.CompleteEyeTests().Wait(3).Tap(Key.Escape);
        Assert.Contains(FirstTestText, play.Texts);
        play.Wait(30);
        Assert.Empty(Fish);
    }

    [Fact]
    public void The_guide_hand_catches_fish_without_points()
    {
        play.CompleteEyeTests();
        var firstFish = Fish;
        play.Until(() => firstFish.Exists(fish => !fish)); // until the hand has caught one of them
        play.Wait(40); // Meanwhile, other fish also swim into the ring while the hand rests.
        Assert.Equal(0, Game.Score);
    }

    [Fact]
    public void A_fish_that_touches_the_ring_is_caught_at_once_even_if_nobody_holds_the_ring()
    {
        play.CompleteEyeTests().Tap(Screen.Size / 2);
        var fish = Fish[0];
        fish.Node.Position2D = Game.ring.Node.Position2D;
        play.Frames(1);
        Assert.False(fish);
        Assert.Equal(1, Game.Score);
    }

    [Fact]
    public void The_guide_hand_returns_until_the_child_has_caught_a_fish()
    {
        play.CompleteEyeTests().Until(() => IsHandVisible);
        play.Tap(Game.ring).Wait(1); // No fish is that close to the ring.
        Assert.Equal(0, Game.Score);
        Assert.True(IsHandVisible);

        var child = new SimulatedChild(play);
        child.Play(60, () => player.Catch(child), until: () => Game.Score > 0);
        play.Wait(3);
        Assert.False(IsHandVisible);
    }

    [Fact]
    public void A_child_who_holds_the_ring_like_the_guide_hand_catches_the_fish()
    {
        play.CompleteEyeTests();
        play.Until(() => Game.ring.WasMovedByGuideHand).Wait(0.9f); // The guide hand has moved the ring most of the way to a fish.
        play.Down(GripPositionAt(Game.ring.Node));
        for (var frame = 0; frame < 60; frame++)
        {
            var nearestFish = Game.fishSpawner.NearestFish(Game.ring.Node.LocalPosition2D)!;
            play.MoveTo(GripPositionAt(nearestFish)); // takes one frame
        }
        Assert.NotEqual(0, Game.Score);

        // The ring has a grip below it. Returns where the finger has to hold the grip so that the ring surrounds this node.
        Vector2 GripPositionAt(Node node) => play.World.Viewport.ScreenPositionOf(node) + jhtyCircleController.GripOffset;
    }

    [Fact]
    public void A_child_who_touches_a_fish_where_the_guide_hand_holds_the_ring_catches_it()
    {
        play.CompleteEyeTests().Until(() => IsHandVisible);
        var fish = play.Get<jhtyFish>();
        fish.Node.LocalPosition2D = Game.ring.Node.LocalPosition2D + jhtyCircleController.GripOffset;
        play.Tap(fish);
        Assert.Equal(1, Game.Score);
    }

    [Fact]
    public void The_score_is_shown_after_five_minutes()
    {
        play.CompleteEyeTests();
        var child = new SimulatedChild(play);
        child.Play(305, () => player.Catch(child));
        Assert.Contains($"最终分数: {Game.Score}", play.Texts);
        Assert.Empty(Fish);

        play.Tap("再玩一次");
        Assert.Equal(0, Game.Score);
    }

    [Fact]
    public void No_confetti_falls_if_the_child_has_caught_no_fish()
    {
        play.CompleteEyeTests().Wait(299);
        play.Until(() => !Game.IsPlaying); // after 300 s
        Assert.Null(play.World.FindNode("Confetti"));
    }

    [Fact]
    public void A_hasty_child_repeats_the_eye_tests_before_the_next_round()
    {
        CompleteEyeTestHastily();
        CompleteEyeTestHastily();
        play.Wait(RangeTest.SecondsBeforeGame);
        Assert.True(Game.IsPlaying);

        play.Until(() => !Game.IsPlaying).Wait(2).Tap("再玩一次");
        Assert.Contains(FirstTestText, play.Texts);
    }

    /// <summary>Answers three times before the pictures move. The first two answers only restart the test.</summary>
    void CompleteEyeTestHastily()
    {
        play.StartEyeTest();
        for (var answer = 1; answer <= 3; answer++) play.Wait(SecondsToEarliestAnswer).ReportDoubleVision();
    }

    /// <summary>A third early answer would mean that the child sees double from the start.</summary>
    [Fact]
    public void An_early_answer_counts_once_if_the_child_taps_it_twice()
    {
        play.StartEyeTest();
        for (var earlyAnswer = 1; earlyAnswer <= 2; earlyAnswer++)
        {
            play.Wait(SecondsToEarliestAnswer).ReportDoubleVision(); // restarts the test
            play.Wait(0.65f).ReportDoubleVision(); // the second tap, which is ignored
        }
        Assert.DoesNotContain(SecondTestText, play.Texts);
    }

    [Fact]
    public void A_quick_child_catches_more_fish_than_a_slow_one()
    {
        var quickScore = ScoreOfChild(SimulatedChild.GoodDelay);
        var slowScore = ScoreOfChild(SimulatedChild.Delay);
        Assert.True(quickScore > slowScore, $"A quick child scores {quickScore}, and a slow one {slowScore}.");
    }

    [Fact]
    public void A_child_who_looks_catches_three_times_as_many_fish_as_blind_players()
    {
        var score = ScoreOfChild(SimulatedChild.Delay);
        var tappingScore = ScoreOfBlindPlayer((blindPlayer, _) => blindPlayer.TapBlindly());
        var wavingScore = ScoreOfBlindPlayer((blindPlayer, seconds) => blindPlayer.Hold(WavingFinger(seconds)));
        var slowWavingScore = ScoreOfBlindPlayer((blindPlayer, seconds) => blindPlayer.Hold(WavingFinger(seconds / 8)));

        Assert.True(score >= 3 * tappingScore, $"The child scores {score}, and blind taps {tappingScore}.");
        Assert.True(score >= 3 * wavingScore, $"The child scores {score}, and a waving finger {wavingScore}.");
        Assert.True(score >= 3 * slowWavingScore, $"The child scores {score}, and a slowly waving finger {slowWavingScore}.");
    }

    static int ScoreOfChild(float reactionSeconds)
    {
        var play = Calibration.OpenMeasured(new RingAndFishScene());
        var player = new RingAndFishPlayer(play);
        var child = new SimulatedChild(play, delay: reactionSeconds);
        return ScoreOf(play, child, () => player.Catch(child));
    }

    /// <param name="act">Chooses the player's next action. The second argument is the time in seconds.</param>
    static int ScoreOfBlindPlayer(Action<SimulatedChild, float> act)
    {
        var play = Calibration.OpenMeasured(new RingAndFishScene());
        var blindPlayer = new SimulatedChild(play, delay: 0);
        return ScoreOf(play, blindPlayer, () => act(blindPlayer, (float)play.World.Time.Now));
    }

    static int ScoreOf(Play play, SimulatedChild child, Action act)
    {
        play.CompleteEyeTests();
        child.Play(150, act);
        return play.Get<jhtyGameManager>().Score;
    }

    /// <summary>Returns the position of a finger that waves all over the screen.</summary>
    static Vector2 WavingFinger(float seconds)
    {
        var offsetX = 900 * MathF.Sin(seconds * 2.3f);
        var offsetY = 300 * MathF.Sin(seconds * 5.1f);
        return Screen.Size / 2 + new Vector2(offsetX, offsetY);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.CompleteEyeTests(), Act: player.Catch, Score: () => Game.Score);
}
