using Whale.Vision.FlipperLens;

namespace Whale.Tests.Vision;

public class FlipperLensTests
{
    const float Change = 0.65f;

    [Fact]
    public void Each_answer_brings_another_E_of_the_other_size()
    {
        var play = Begin();
        for (var i = 0; i < 4; i++)
        {
            var isLarge = i % 2 == 0;
            var before = ShownDirection(play, isLarge ? 200 : 145);
            Answer(play, isRight: i != 2);
            Answer(play, isRight: true); // Too early: it is not asked yet.
            play.Wait(Change);
            Assert.NotEqual(before, ShownDirection(play, isLarge ? 145 : 200));
        }
        Assert.Contains("正确: 3  错误: 1  正确率: 75%", play.Texts);
    }

    /// <summary>Finds the only E that the window can be showing: five by five squares of equally many pixels.</summary>
    static FzeECharacter.Direction ShownDirection(Play play, int side)
    {
        var photo = play.Look();
        var ink = (from y in Enumerable.Range(300, 400) from x in Enumerable.Range((int)Screen.Size.X / 2 - 200, 400) where photo[x, y] != Color.White select (x, y)).ToList();
        var (left, top) = (ink.Min(pixel => pixel.x), ink.Min(pixel => pixel.y));
        return Assert.Single(Enum.GetValues<FzeECharacter.Direction>(), direction =>
        {
            for (var y = 0; y < side; y++)
                for (var x = 0; x < side; x++)
                    if (photo[left + x, top + y] != ColorOf(x * 5 / side, y * 5 / side, direction)) return false;
            return true;
        });
    }

    static Color ColorOf(int column, int row, FzeECharacter.Direction direction)
    {
        string[] open = ["#...#", "#...#", "#.#.#", "#.#.#", "#####"];
        var square = direction switch
        {
            FzeECharacter.Direction.Up => open[row][column],
            FzeECharacter.Direction.Down => open[4 - row][column],
            FzeECharacter.Direction.Left => open[column][row],
            _ => open[4 - column][row],
        };
        return square == '#' ? Color.Black : Color.White;
    }

    [Fact]
    public void Five_answers_of_one_kind_on_the_small_E_change_both_sizes()
    {
        var play = Begin();
        var size = () => play.The<FzeECharacter>().Size.X;
        AnswerSmall(4, true);
        AnswerSmall(1, false);
        AnswerSmall(4, true);
        Assert.Equal(200, size(), tolerance: 0.01);
        AnswerSmall(1, true);
        Assert.Equal(200 / 1.26, size(), tolerance: 0.01);
        AnswerSmall(25, true);
        Assert.Equal(200 * 0.7 / 1.5, size(), tolerance: 0.01);
        AnswerSmall(60, false);
        Assert.Equal(100 / 0.15, size(), tolerance: 0.01);

        // The answers to the large E are always wrong.
        void AnswerSmall(int count, bool isRight)
        {
            while (count-- > 0)
            {
                Answer(play, isRight: false).Wait(Change);
                Answer(play, isRight).Wait(Change);
            }
        }
    }

    [Fact]
    public void After_five_minutes_the_child_sees_how_good_it_was()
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

    [Theory]
    [InlineData(119, 0, "每分钟通过数: 23.8", "良好！接近达标！")]
    [InlineData(75, 0, "每分钟通过数: 15.0", "合格，继续加油！")]
    [InlineData(74, 0, "每分钟通过数: 14.8", "需加强训练")]
    [InlineData(120, 12, "每分钟通过数: 23.2", "良好！接近达标！")]
    [InlineData(90, 271, "每分钟通过数: 0.0", "需加强训练")] // who taps without looking
    public void The_rating_follows_from_the_right_answers_in_a_minute(int correct, int wrong, string perMinute, string rating)
    {
        var play = Begin();
        var game = play.The<FzeGamePanel>();
        game.statisticsPanel.SetGameData(correct, wrong, 300);
        game.statisticsPage.Open();
        Assert.Contains(perMinute, play.Texts);
        Assert.Contains(rating, play.Texts);
    }

    static Play Begin() => Play.Open(new FlipperLensScene()).Tap("开始训练").Frames(1);

    static Play Answer(Play play, bool isRight)
    {
        var panel = play.The<FzeGamePanel>();
        Button[] buttons = [panel.upButton, panel.rightButton, panel.downButton, panel.leftButton];
        return play.Tap(buttons[((int)panel.eCharacter.currentDirection + (isRight ? 0 : 1)) % 4]);
    }
}
