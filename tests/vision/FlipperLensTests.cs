using Whale.Vision.FlipperLens;

namespace Whale.Tests.Vision;

public class FlipperLensTests
{
    /// <summary>Seconds from an answer, right or wrong, to the next question.</summary>
    const float Change = 0.7f;

    [Theory]
    [InlineData(0.15f, 2.07f)]
    [InlineData(0.28f, 2.07f)]
    [InlineData(0.63f, 3.15f)] // A television. The letter E is at least 5 pixels high: 5 × 0.63 mm = 3.15 mm.
    public void Each_answer_brings_an_E_of_the_other_size_in_exact_millimetres(float pixel, float small)
    {
        var large = small * 1.4f;
        var play = Begin(pixel);
        for (var i = 0; i < 4; i++)
        {
            var before = Read(i % 2 == 0 ? large : small);
            Answer(play, isRight: i != 2);
            Answer(play, isRight: true); // Too early: the next question hasn't been asked yet.
            play.Wait(Change);
            Assert.NotEqual(before, Read(i % 2 == 0 ? small : large));
        }
        Assert.Contains("正确: 3  错误: 1  正确率: 75%", play.Texts);

        Key Read(float millimetres)
        {
            var (side, open) = SeenE.Measure(play.Screenshot());
            Assert.Equal(millimetres, side * pixel, millimetres * 0.03f);
            return open;
        }
    }

    /// <summary>Otherwise, a small letter would look skewed, with one stroke black and the opposite one grey.</summary>
    [Fact]
    public void Opposite_strokes_are_equally_sharp()
    {
        var play = Begin(pixel: 0.31f);
        var letter = play.Get<FzeECharacter>();
        (letter.Height, letter.currentDirection) = (2.07f, FzeECharacter.Direction.Up);
        var screenshot = play.Screenshot();
        for (var aside = 1; aside < 5; aside++)
            Assert.Equal(screenshot[960 - aside, 540].G, screenshot[960 + aside, 540].G, tolerance: 0.02f);
    }

    [Theory]
    [InlineData(0.15f, 1.45f / 1.5f)]
    [InlineData(0.3f, 1.5f)] // The letter E is at least 5 pixels high: 5 × 0.3 mm = 1.5 mm.
    public void Five_right_or_five_wrong_answers_on_the_small_E_change_both_sizes(float pixel, float smallest)
    {
        var play = Begin(pixel);
        var height = () => play.Get<FzeECharacter>().Height;
        AnswerSmall(4, true);
        AnswerSmall(1, false);
        AnswerSmall(4, true);
        Assert.Equal(2.9f, height(), tolerance: 0.001f);
        AnswerSmall(1, true);
        Assert.Equal(2.9f / 1.26f, height(), tolerance: 0.001f);
        AnswerSmall(25, true);
        Assert.Equal(smallest * 1.4f, height(), tolerance: 0.001f);
        AnswerSmall(60, false);
        Assert.Equal(14.5f, height(), tolerance: 0.001f);

        void AnswerSmall(int count, bool isRight)
        {
            while (count-- > 0)
            {
                Answer(play, isRight: false).Wait(Change); // A wrong answer to the large E must have no effect.
                Answer(play, isRight).Wait(Change);
            }
        }
    }

    [Fact]
    public void A_child_sees_their_result_after_five_minutes()
    {
        var play = Begin();
        Assert.Contains("剩余时间: 05:00", play.Texts);
        for (var i = 0; i < 120; i++) Answer(play, isRight: true).Wait(1);
        play.World.Focus(false);
        play.Wait(500);
        play.World.Focus(true);
        play.Wait(170);
        Assert.Contains(play.Texts, text => text.StartsWith("剩余时间: 00:0"));
        play.Wait(12);
        foreach (var text in (string[])["正确数: 120", "错误数: 0", "每分钟通过数: 24.0", "优秀！已达标！"]) Assert.Contains(text, play.Texts);

        play.Tap("再练一次").Wait(1);
        Assert.Contains("正确: 0  错误: 0  正确率: 0%", play.Texts);
    }

    [Fact]
    public void A_child_who_doesnt_answer_sees_the_guide_hand_and_gets_no_praise()
    {
        var play = Begin().Wait(11);
        var game = play.Get<FzeGamePanel>();
        Button[] buttons = [game.upButton, game.rightButton, game.downButton, game.leftButton];
        Assert.Equal(buttons[(int)game.eCharacter.currentDirection].Node, play.Get<GuideHand>().Target);
        Answer(play, isRight: false).Wait(0.1f);
        Assert.Null(play.World.Find<GuideHand>());
        play.Wait(293);
        Assert.Contains("正确数: 0", play.Texts);
        Assert.False(game.statisticsPanel.praise.Node.IsActiveInTree);
    }

    [Theory]
    [InlineData(119, 0, "每分钟通过数: 23.8", "良好！接近达标！")]
    [InlineData(75, 0, "每分钟通过数: 15.0", "合格，继续加油！")]
    [InlineData(74, 0, "每分钟通过数: 14.8", "需加强训练")]
    [InlineData(120, 12, "每分钟通过数: 23.2", "良好！接近达标！")]
    [InlineData(90, 271, "每分钟通过数: 0.0", "需加强训练")] // a child who taps without looking
    public void The_rating_depends_on_the_right_answers_per_minute(int correct, int wrong, string perMinute, string rating)
    {
        var play = Begin();
        var game = play.Get<FzeGamePanel>();
        game.statisticsPanel.SetGameData(correct, wrong, 300);
        game.statisticsPage.Open();
        Assert.Contains(perMinute, play.Texts);
        Assert.Contains(rating, play.Texts);
    }

    static Play Begin(float pixel = 0.2f)
    {
        var play = Play.Open(new FlipperLensScene());
        play.Screenshot();
        play.World.Ruler.PixelWidth = pixel;
        return play.Tap("开始训练").Frames(1);
    }

    static Play Answer(Play play, bool isRight)
    {
        var panel = play.Get<FzeGamePanel>();
        Button[] buttons = [panel.upButton, panel.rightButton, panel.downButton, panel.leftButton];
        return play.Tap(buttons[((int)panel.eCharacter.currentDirection + (isRight ? 0 : 1)) % 4]);
    }
}
