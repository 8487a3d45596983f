using Whale.Vision.FlipperLens;

namespace Whale.Tests.Vision;

/// <summary>
/// Tests the exercise in which a large and a small letter E appear alternately. The child presses the arrow for the open side of each.
/// </summary>
public class FlipperLensTests
{
    /// <summary>Seconds from an answer until each button, even the same one, answers the next question.</summary>
    const float SecondsToNextQuestion = 1.25f;

    /// <summary>The large letter is taller than the small one by this factor.</summary>
    const float LargeToSmall = 1.4f;

    /// <summary>Height in millimetres of the large letter E at its largest size. It takes a visual acuity of 0.1 to read.</summary>
    const float MaxLargeHeight = 14.5f;

    /// <summary>The letters get larger or smaller by this factor.</summary>
    const float SizeStep = 1.26f;

    [Theory]
    // A child with a visual acuity of 1 can read 1.45 mm. The small letter is for an acuity of 0.7: 1.45 mm / 0.7 = 2.07 mm.
    [InlineData(0.15f, 2.07f)]
    [InlineData(0.28f, 2.07f)]
    [InlineData(0.63f, 3.15f)] // A television. The letter E is at least 5 pixels high: 5 × 0.63 mm = 3.15 mm.
    public void Each_answer_brings_an_E_of_the_other_size_in_exact_millimetres(float pixelWidth, float smallHeight)
    {
        var largeHeight = smallHeight * LargeToSmall;
        var play = Begin(pixelWidth, reachedMultiplier: 1);
        AssertHeight(largeHeight);
        Answer(play, isRight: true).Wait(SecondsToNextQuestion);
        AssertHeight(smallHeight);
        Answer(play, isRight: true).Wait(SecondsToNextQuestion);
        AssertHeight(largeHeight);
        Answer(play, isRight: false).Wait(SecondsToNextQuestion);
        AssertHeight(smallHeight);

        void AssertHeight(float millimetres)
        {
            var (heightInPixels, _) = LetterE.Measure(play.Screenshot());
            Assert.Equal(millimetres, heightInPixels * pixelWidth, tolerance: millimetres * 0.03f);
        }
    }

    [Fact]
    public void Each_answer_brings_an_E_with_another_open_side()
    {
        var play = Begin();
        var (_, previousArrowKey) = LetterE.Measure(play.Screenshot());
        for (var question = 1; question <= 8; question++)
        {
            Answer(play, isRight: true).Wait(SecondsToNextQuestion);
            var (_, arrowKey) = LetterE.Measure(play.Screenshot());
            Assert.NotEqual(previousArrowKey, arrowKey);
            previousArrowKey = arrowKey;
        }
    }

    [Fact]
    public void Only_the_first_answer_to_each_question_counts()
    {
        var play = Begin();
        foreach (var isRight in new[] { true, true, false, true })
        {
            Answer(play, isRight);
            Answer(play, isRight: true); // Too early: the next question hasn't been asked yet.
            play.Wait(SecondsToNextQuestion);
        }
        Assert.Contains("正确: 3  错误: 1  正确率: 75%", play.Texts);
    }

    /// <param name="pause">Seconds between the two taps. The next letter appears in this time.</param>
    [Theory]
    [InlineData(0.65f)]
    [InlineData(1.1f)] // a child who is slow to see that the first tap has had an effect
    public void An_answer_counts_once_if_the_child_taps_it_twice(float pause)
    {
        var play = Begin();
        for (var question = 1; question <= 4; question++)
        {
            var isRight = question != 2;
            var button = isRight ? CorrectButton(play) : WrongButton(play);
            play.Tap(button).Wait(pause);
            play.Tap(button).Wait(SecondsToNextQuestion);
        }
        Assert.Contains("正确: 3  错误: 1  正确率: 75%", play.Texts);
    }

    [Fact]
    public void A_quick_child_can_answer_as_soon_as_the_next_letter_has_its_full_size()
    {
        const float secondsToFullSize = 0.65f;
        var play = Begin();
        for (var question = 1; question <= 8; question++) Answer(play, isRight: true).Wait(secondsToFullSize);
        Assert.Contains("正确: 8  错误: 0  正确率: 100%", play.Texts);
    }

    /// <summary>If one stroke of a small letter were black and the opposite one grey, the letter would look skewed.</summary>
    [Fact]
    public void Opposite_strokes_are_equally_sharp()
    {
        var play = Begin(pixelWidth: 0.31f);
        var letter = play.Get<FzeECharacter>();
        letter.Height = 2.07f; // 6.7 pixels, so the edges of the letter lie within pixels
        letter.currentDirection = FzeECharacter.Direction.Up; // Two opposite strokes are now on the left and on the right.

        const int centerX = 960;
        const int centerY = 540;
        var screenshot = play.Screenshot();
        for (var distance = 1; distance < 5; distance++)
        {
            var left = screenshot[centerX - distance, centerY];
            var right = screenshot[centerX + distance, centerY];
            Assert.Equal(left.G, right.G, tolerance: 0.02f);
        }
    }

    [Fact]
    public void Five_right_answers_in_a_row_to_the_small_E_shrink_both_letters()
    {
        var play = Begin();
        AnswerSmallE(play, times: 4, isRight: true);
        AnswerSmallE(play, times: 1, isRight: false);
        AnswerSmallE(play, times: 4, isRight: true);
        AssertLargeHeight(MaxLargeHeight, play);

        AnswerSmallE(play, times: 1, isRight: true);
        AssertLargeHeight(MaxLargeHeight / SizeStep, play);
        AnswerSmallE(play, times: 5, isRight: true);
        AssertLargeHeight(MaxLargeHeight / SizeStep / SizeStep, play);

        AnswerSmallE(play, times: 5, isRight: false);
        AssertLargeHeight(MaxLargeHeight / SizeStep, play);
    }

    [Fact]
    public void A_round_begins_with_the_smallest_letters_that_the_child_has_read()
    {
        var play = Begin();
        AssertLargeHeight(MaxLargeHeight, play);
        AnswerSmallE(play, times: 10, isRight: true);
        AssertLargeHeight(MaxLargeHeight / SizeStep / SizeStep, play); // The child hasn't read these letters yet.

        var playAfterRestart = Play.Open(new FlipperLensScene(), settings: play.World.AppSettings);
        playAfterRestart.Tap("开始训练").SkipCalibration();
        AssertLargeHeight(MaxLargeHeight / SizeStep, playAfterRestart);
    }

    /// <summary>On the day before, the child may have played without covering the good eye.</summary>
    [Fact]
    public void A_child_who_needs_the_guide_hand_from_the_start_gets_the_largest_letters()
    {
        const float secondsUntilHand = 11;
        var play = Begin(reachedMultiplier: 0.5f);
        for (var smallLetter = 1; smallLetter <= 5; smallLetter++)
        {
            Answer(play, isRight: true).Wait(SecondsToNextQuestion); // the large E
            play.Wait(secondsUntilHand);
            Answer(play, isRight: true).Wait(SecondsToNextQuestion);
        }
        AssertLargeHeight(MaxLargeHeight, play);
    }

    [Theory]
    [InlineData(0.15f, 1.45f / 1.5f)] // A fine display. The smallest letter takes a visual acuity of 1.5 to read.
    [InlineData(0.3f, 1.5f)] // The letter E is at least 5 pixels high: 5 × 0.3 mm = 1.5 mm.
    public void The_letters_have_a_smallest_and_a_largest_size(float pixelWidth, float minSmallHeight)
    {
        var play = Begin(pixelWidth);
        // More answers than it takes to reach the smallest and the largest size.
        AnswerSmallE(play, times: 55, isRight: true);
        AssertLargeHeight(minSmallHeight * LargeToSmall, play);
        AnswerSmallE(play, times: 55, isRight: false);
        AssertLargeHeight(MaxLargeHeight, play);
    }

    /// <summary>Answers each small E in this way. Gives wrong answers to the large ones between them, which must have no effect.</summary>
    static void AnswerSmallE(Play play, int times, bool isRight)
    {
        for (var i = 0; i < times; i++)
        {
            Answer(play, isRight: false).Wait(SecondsToNextQuestion); // the large E
            Answer(play, isRight).Wait(SecondsToNextQuestion);
        }
    }

    /// <summary>Checks the height of the large letter, which is on the screen after an answer to the small one.</summary>
    static void AssertLargeHeight(float millimetres, Play play) =>
        Assert.Equal(millimetres, play.Get<FzeECharacter>().Height, tolerance: 0.001f);

    [Fact]
    public void A_child_sees_their_result_after_five_minutes()
    {
        var play = Begin();
        Assert.Contains("剩余时间: 05:00", play.Texts);
        for (var answer = 1; answer <= 120; answer++) Answer(play, isRight: true).Wait(1);
        play.Wait(180); // until the five minutes are over
        Assert.Contains("正确数: 120", play.Texts);
        Assert.Contains("错误数: 0", play.Texts);
        Assert.Contains("每分钟通过数: 24.0", play.Texts);
        Assert.Contains("优秀！已达标！", play.Texts);

        play.Tap("再练一次").Wait(1);
        Assert.Contains("正确: 0  错误: 0  正确率: 0%", play.Texts);
    }

    [Fact]
    public void The_time_that_the_child_spends_in_another_app_doesnt_count()
    {
        var play = Begin().Wait(290);
        Assert.Contains("剩余时间: 00:10", play.Texts);
        play.World.ReportFocus(false);
        play.Wait(500);
        play.World.ReportFocus(true);
        play.Wait(5);
        Assert.Contains("剩余时间: 00:05", play.Texts);
    }

    [Fact]
    public void The_guide_hand_points_at_the_answer_if_the_child_doesnt_know_it()
    {
        var play = Begin().Wait(11);
        Assert.Equal(CorrectButton(play).Node, play.Get<GuideHand>().Target);
        Answer(play, isRight: false).Wait(0.1f);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [Fact]
    public void A_child_who_doesnt_answer_gets_no_praise()
    {
        var play = Begin().Wait(302);
        Assert.Contains("正确数: 0", play.Texts);
        var praise = play.Get<FzeGamePanel>().statisticsPanel.praise;
        Assert.False(praise.Node.IsActiveInTree);
    }

    [Theory]
    [InlineData(119, 0, "每分钟通过数: 23.8", "良好！接近达标！")]
    [InlineData(75, 0, "每分钟通过数: 15.0", "合格，继续加油！")]
    [InlineData(74, 0, "每分钟通过数: 14.8", "需加强训练")]
    // A child who only guesses gives three wrong answers for each right one. So 12 wrong answers cancel 4 right ones: 116 / 5 = 23.2.
    [InlineData(120, 12, "每分钟通过数: 23.2", "良好！接近达标！")]
    [InlineData(90, 271, "每分钟通过数: 0.0", "需加强训练")] // a child who taps without looking
    public void The_rating_depends_on_the_right_answers_per_minute(int correct, int wrong, string perMinute, string rating)
    {
        var play = Begin();
        var game = play.Get<FzeGamePanel>();
        game.statisticsPanel.SetGameData(correct, wrong, duration: 300);
        game.statisticsPage.Open();
        Assert.Contains(perMinute, play.Texts);
        Assert.Contains(rating, play.Texts);
    }

    /// <param name="pixelWidth">Width of a pixel in millimetres.</param>
    /// <param name="reachedMultiplier">
    /// Size of the letters that the child has reached in earlier rounds. At 1, the large one is 2.9 mm high. By default, this is the first
    /// round.
    /// </param>
    static Play Begin(float pixelWidth = Calibration.PixelWidth, float? reachedMultiplier = null)
    {
        var play = Calibration.OpenForScreenshots(new FlipperLensScene(), pixelWidth);
        if (reachedMultiplier is { } multiplier) play.World.Settings.Set("ReachedMultiplier", multiplier);
        return play.Tap("开始训练").Frames(1);
    }

    static Play Answer(Play play, bool isRight) => play.Tap(isRight ? CorrectButton(play) : WrongButton(play));

    static Button WrongButton(Play play)
    {
        var game = play.Get<FzeGamePanel>();
        return CorrectButton(play) == game.upButton ? game.downButton : game.upButton;
    }

    /// <summary>Returns the button for the open side of the current letter.</summary>
    static Button CorrectButton(Play play)
    {
        var game = play.Get<FzeGamePanel>();
        return game.eCharacter.currentDirection switch
        {
            FzeECharacter.Direction.Up => game.upButton,
            FzeECharacter.Direction.Right => game.rightButton,
            FzeECharacter.Direction.Down => game.downButton,
            _ => game.leftButton,
        };
    }
}
