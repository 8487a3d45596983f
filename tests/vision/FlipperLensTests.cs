using Whale.Vision.FlipperLens;

namespace Whale.Tests.Vision;

public class FlipperLensTests
{
    /// <summary>Seconds from an answer, right or wrong, to the next question.</summary>
    const float SecondsToNextQuestion = 0.7f;

    /// <summary>The large letter is taller than the small one by this factor.</summary>
    const float LargeToSmall = 1.4f;

    [Theory]
    // A fine display. Reading 1.45 mm takes a visual acuity of 1, and the small letter takes one of 0.7: 1.45 mm / 0.7 = 2.07 mm.
    [InlineData(0.15f, 2.07f)]
    [InlineData(0.28f, 2.07f)]
    [InlineData(0.63f, 3.15f)] // A television. The letter E is at least 5 pixels high: 5 × 0.63 mm = 3.15 mm.
    public void Each_answer_brings_an_E_of_the_other_size_in_exact_millimetres(float pixelWidth, float smallHeight)
    {
        var largeHeight = smallHeight * LargeToSmall;
        var play = Begin(pixelWidth);
        for (var question = 1; question <= 4; question++)
        {
            var isLarge = question % 2 != 0;
            var arrowKey = FindArrowKey(isLarge ? largeHeight : smallHeight);
            Answer(play, isRight: question != 3);
            Answer(play, isRight: true); // Too early: the next question hasn't been asked yet.
            play.Wait(SecondsToNextQuestion);
            var nextArrowKey = FindArrowKey(isLarge ? smallHeight : largeHeight);
            Assert.NotEqual(arrowKey, nextArrowKey);
        }
        Assert.Contains("正确: 3  错误: 1  正确率: 75%", play.Texts);

        // Checks the height of the letter, and returns the arrow key for its direction.
        Key FindArrowKey(float millimetres)
        {
            var (height, arrowKey) = LetterE.Measure(play.Screenshot());
            Assert.Equal(millimetres, height * pixelWidth, tolerance: millimetres * 0.03f);
            return arrowKey;
        }
    }

    /// <summary>If one stroke of a small letter were black and the opposite one grey, the letter would look skewed.</summary>
    [Fact]
    public void Opposite_strokes_are_equally_sharp()
    {
        const int centerX = 960;
        const int centerY = 540;
        var play = Begin(pixelWidth: 0.31f);
        var letter = play.Get<FzeECharacter>();
        letter.Height = 2.07f;
        letter.currentDirection = FzeECharacter.Direction.Up;

        var screenshot = play.Screenshot();
        for (var distance = 1; distance < 5; distance++)
        {
            var left = screenshot[centerX - distance, centerY];
            var right = screenshot[centerX + distance, centerY];
            Assert.Equal(left.G, right.G, tolerance: 0.02f);
        }
    }

    [Theory]
    [InlineData(0.15f, 1.45f / 1.5f)] // A fine display. The smallest letter takes a visual acuity of 1.5 to read.
    [InlineData(0.3f, 1.5f)] // The letter E is at least 5 pixels high: 5 × 0.3 mm = 1.5 mm.
    public void Five_right_or_five_wrong_answers_on_the_small_E_change_both_sizes(float pixelWidth, float minSmallHeight)
    {
        const float initialHeight = 2.9f;
        const float maxHeight = 14.5f;
        const float sizeFactor = 1.26f; // Each change makes the letters smaller or larger by this factor.
        var play = Begin(pixelWidth);

        AnswerSmall(4, isRight: true);
        AnswerSmall(1, isRight: false);
        AnswerSmall(4, isRight: true);
        AssertLargeHeight(initialHeight);

        AnswerSmall(1, isRight: true);
        AssertLargeHeight(initialHeight / sizeFactor);

        // More answers than it takes to reach the smallest and the largest size.
        AnswerSmall(25, isRight: true);
        AssertLargeHeight(minSmallHeight * LargeToSmall);

        AnswerSmall(60, isRight: false);
        AssertLargeHeight(maxHeight);

        void AnswerSmall(int count, bool isRight)
        {
            for (var i = 0; i < count; i++)
            {
                // A wrong answer to the large E must have no effect.
                Answer(play, isRight: false).Wait(SecondsToNextQuestion);
                Answer(play, isRight).Wait(SecondsToNextQuestion);
            }
        }

        void AssertLargeHeight(float millimetres)
        {
            var letter = play.Get<FzeECharacter>();
            Assert.Equal(millimetres, letter.Height, tolerance: 0.001f);
        }
    }

    [Fact]
    public void A_child_sees_their_result_after_five_minutes()
    {
        var play = Begin();
        Assert.Contains("剩余时间: 05:00", play.Texts);
        for (var second = 0; second < 120; second++) Answer(play, isRight: true).Wait(1);

        // The time that the child spends in another app doesn't count.
        play.World.ReportFocus(false);
        play.Wait(500);
        play.World.ReportFocus(true);
        play.Wait(170); // With the time for 120 taps, the child has now played for a little more than 290 of the 300 seconds.
        Assert.Contains(play.Texts, text => text.StartsWith("剩余时间: 00:0"));

        play.Wait(12);
        Assert.Contains("正确数: 120", play.Texts);
        Assert.Contains("错误数: 0", play.Texts);
        Assert.Contains("每分钟通过数: 24.0", play.Texts);
        Assert.Contains("优秀！已达标！", play.Texts);

        play.Tap("再练一次").Wait(1);
        Assert.Contains("正确: 0  错误: 0  正确率: 0%", play.Texts);
    }

    [Fact]
    public void A_child_who_doesnt_answer_sees_the_guide_hand_and_gets_no_praise()
    {
        var play = Begin().Wait(11);
        var game = play.Get<FzeGamePanel>();
        Assert.Equal(ButtonFor(game.eCharacter.currentDirection, game).Node, play.Get<GuideHand>().Target);

        Answer(play, isRight: false).Wait(0.1f);
        Assert.Null(play.World.Find<GuideHand>());

        play.Wait(293); // until the game has ended, after 300 s in all
        Assert.Contains("正确数: 0", play.Texts);
        Assert.False(game.statisticsPanel.praise.Node.IsActiveInTree);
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
    static Play Begin(float pixelWidth = 0.2f)
    {
        var play = Play.Open(new FlipperLensScene());
        // The width of a pixel is stored for a display, and the display is known only after the first screenshot.
        play.Screenshot();
        play.World.Ruler.PixelWidth = pixelWidth;
        return play.Tap("开始训练").Frames(1);
    }

    static Play Answer(Play play, bool isRight)
    {
        var game = play.Get<FzeGamePanel>();
        var right = game.eCharacter.currentDirection;
        var wrong = (FzeECharacter.Direction)(((int)right + 1) % 4);
        return play.Tap(ButtonFor(isRight ? right : wrong, game));
    }

    static Button ButtonFor(FzeECharacter.Direction direction, FzeGamePanel game) => direction switch
    {
        FzeECharacter.Direction.Up => game.upButton,
        FzeECharacter.Direction.Right => game.rightButton,
        FzeECharacter.Direction.Down => game.downButton,
        _ => game.leftButton,
    };
}
