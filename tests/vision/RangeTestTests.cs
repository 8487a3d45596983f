using Whale.Vision.RedBlue;
using Whale.Vision.WhaleClimb;

namespace Whale.Tests.Vision;

/// <summary>
/// Tests the two eye tests before a game. <see cref="EyeTestSteps"/> explains them. The game after them is here the one with the climbing
/// whale.
/// </summary>
public class RangeTestTests
{
    /// <summary>"Now checking the range of convergence": the text on the page before the first test.</summary>
    const string FirstTestText = "现在检查集合范围";

    /// <summary>"Now checking the range of divergence": the text on the page before the second test.</summary>
    const string SecondTestText = "现在检查散开范围";

    readonly Play play = Calibration.OpenMeasured(new WhaleClimbScene());

    jhcccGameManager Game => play.Get<jhcccGameManager>();

    [Fact]
    public void The_first_two_early_answers_only_restart_a_test()
    {
        const float movingSeconds = 2;
        float[] secondsBeforeAnswers =
        [
            1.4f, // Too early: the pictures rest for a second, and have then moved for less than half a second.
            0.4f, // The second click of a child's slow double click, which is ignored.
            0.8f, // Too early once more.
            RangeTest.FusionSeconds + movingSeconds,
        ];
        var convergence = TakeEyeTest(secondsBeforeAnswers);
        var divergence = TakeEyeTest(secondsBeforeAnswers);
        Assert.Equal(movingSeconds * RangeTest.DefaultSpeed, convergence, tolerance: 2f);
        Assert.Equal(movingSeconds * RangeTest.DefaultSpeed, divergence, tolerance: 2f);

        PlayUntilNextRound();
        Assert.DoesNotContain(FirstTestText, play.Texts);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(2)]
    public void A_scene_can_change_the_speed_of_the_pictures(float factor)
    {
        play.Get<RangeTest>().moveSpeed *= factor;
        const float movingSeconds = 1;
        float[] secondsBeforeAnswer = [RangeTest.FusionSeconds + movingSeconds];
        var convergence = TakeEyeTest(secondsBeforeAnswer);
        var divergence = TakeEyeTest(secondsBeforeAnswer);
        Assert.Equal(movingSeconds * RangeTest.DefaultSpeed * factor, convergence, tolerance: 2f);
        Assert.Equal(movingSeconds * RangeTest.DefaultSpeed * factor, divergence, tolerance: 2f);
    }

    [Theory]
    [InlineData(0.9f)] // A child with a squint sees double from the start, and answers each time before the pictures move.
    [InlineData(1.3f)] // A child who only wants to play answers each time as soon as the pictures move.
    public void The_third_early_answer_counts_and_both_tests_are_repeated_before_the_next_round(float seconds)
    {
        float[] secondsBeforeAnswers = [seconds, seconds, seconds];
        var convergence = TakeEyeTest(secondsBeforeAnswers);
        var divergence = TakeEyeTest(secondsBeforeAnswers);
        Assert.Equal(0, convergence);
        Assert.Equal(0, divergence);

        PlayUntilNextRound();
        Assert.Contains(FirstTestText, play.Texts);
    }

    /// <summary>Otherwise, both results would be 0 although the child may not see double at all.</summary>
    [Fact]
    public void A_child_who_taps_all_the_time_gives_no_answer()
    {
        const float secondsBetweenTaps = 0.4f;
        play.StartEyeTest();
        for (var tap = 0; tap < 10; tap++) play.Wait(secondsBetweenTaps).ReportDoubleVision();
        Assert.DoesNotContain(SecondTestText, play.Texts);
    }

    [Fact]
    public void An_answer_counts_when_the_finger_comes_down_however_slowly_it_is_lifted()
    {
        play.StartEyeTest().Wait(RangeTest.FusionSeconds + 2);
        play.Down(play.Get<RangeTest>().ConfirmButton);
        Assert.Contains(SecondTestText, play.Texts);
        play.Wait(0.6f).Up();
        Assert.Contains(SecondTestText, play.Texts); // Lifting the finger presses nothing on the new page.
    }

    /// <summary>Answers a test several times. Returns its result: the distance of each picture from the middle, in points.</summary>
    float TakeEyeTest(float[] secondsBeforeAnswers)
    {
        var logEntries = new List<string>();
        play.World.Log.Written += entry => logEntries.Add(entry.Text);
        play.StartEyeTest();
        foreach (var seconds in secondsBeforeAnswers) play.Wait(seconds).ReportDoubleVision();

        // A test logs only its result, such as "集合值: 80".
        var result = Assert.Single(logEntries);
        var distance = result.Split(": ")[1];
        return float.Parse(distance);
    }

    void PlayUntilNextRound()
    {
        play.Until(() => Game.IsPlaying);
        play.Until(() => !Game.IsPlaying); // The whale soon hits a floor.
        play.Wait(2).Tap("再玩一次");
    }

    [Fact]
    public void On_an_unknown_display_the_child_can_still_answer_after_the_pictures_have_stopped()
    {
        var unmeasuredPlay = Play.Open(new WhaleClimbScene());
        unmeasuredPlay.StartEyeTest().SkipCalibration().Wait(4).ReportDoubleVision();

        // In the second test, the pictures stop after 1.6 s, because they would separate too far on a large display.
        unmeasuredPlay.StartEyeTest().Wait(3.5f);
        var confirmButton = unmeasuredPlay.Get<RangeTest>().ConfirmButton;
        Assert.True(confirmButton.Node.IsActiveInTree);
    }

    [Fact]
    public void The_child_sees_that_the_tests_are_done_before_the_game_begins()
    {
        play.CompleteEyeTest();
        play.CompleteEyeTest();
        play.Wait(RangeTest.SecondsBeforeGame - 0.1f);
        Assert.False(Game.IsPlaying);
        play.Wait(0.2f);
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void A_child_who_never_answers_sees_the_guide_once_more_and_then_plays()
    {
        NeverAnswerFirstTest();
        Assert.Contains(FirstTestText, play.Texts);
        NeverAnswerFirstTest();
        Assert.Contains(SecondTestText, play.Texts);
        NeverAnswerSecondTest();
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void A_child_who_never_answers_trains_to_converge_and_to_diverge()
    {
        NeverAnswerFirstTest();
        NeverAnswerFirstTest();
        NeverAnswerSecondTest();

        var copies = play.Get<jhcccWhale>().copies;
        play.Wait(1);
        Assert.True(copies.Offset > 0, "The eyes don't converge.");
        play.Wait(15); // The copies have moved out and back, and now move in the other direction.
        Assert.True(copies.Offset < 0, "The eyes don't diverge.");
    }

    void NeverAnswerFirstTest()
    {
        // The pictures rest for 1 s, and reach the edges of the screen after 795 points at 40 points per second.
        const float secondsToEdge = 22;
        play.StartEyeTest().Wait(secondsToEdge);
    }

    void NeverAnswerSecondTest()
    {
        // The pictures rest for 1 s, and stop after 125 points at 40 points per second. The child could still answer for 2 s.
        const float secondsToEnd = 7;
        play.StartEyeTest().Wait(secondsToEnd + RangeTest.SecondsBeforeGame);
    }

    [Fact]
    public void The_first_page_shows_demos_of_the_test_and_the_game_alternately()
    {
        Assert.Equal("RangeGuide", WatchDemo());
        Assert.Equal("ClimbDemo", WatchDemo());
        Assert.Equal("RangeGuide", WatchDemo());
    }

    [Fact]
    public void A_parent_without_a_card_is_asked_for_it_only_once()
    {
        var play = Play.Open(new WhaleClimbScene()).StartEyeTest().SkipCalibration();
        play.Wait(1).Tap(Key.Escape).StartEyeTest();
        Assert.DoesNotContain("没有卡", play.Texts);
    }

    [Fact]
    public void A_child_who_returns_from_a_test_sees_its_demo_again()
    {
        WatchDemo();
        play.StartEyeTest().Wait(1).Tap(Key.Escape);
        Assert.Equal("RangeGuide", WatchDemo());
    }

    /// <summary>Returns the type of the current demo, and waits until the demo has ended.</summary>
    string WatchDemo()
    {
        play.Wait(1);
        var demo = play.World.FindAll<Demo>().Single(demo => demo.Node.IsActiveInTree);
        play.Wait(1.2f); // A demo lasts 2.2 s.
        return demo.GetType().Name;
    }

    [Fact]
    public void Going_back_from_a_test_leads_to_its_own_page()
    {
        play.StartEyeTest().Wait(1).Tap(Key.Escape);
        Assert.Contains(FirstTestText, play.Texts);
        play.CompleteEyeTest();

        play.StartEyeTest().Wait(1).Tap(Key.Escape);
        Assert.Contains(SecondTestText, play.Texts);
        play.CompleteEyeTest();

        play.Wait(RangeTest.SecondsBeforeGame);
        Assert.True(Game.IsPlaying);
    }
}
