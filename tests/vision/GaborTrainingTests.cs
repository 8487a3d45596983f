using Whale.Vision.GaborTraining;
using static Whale.Vision.GaborTraining.zyzzVisionTest;

namespace Whale.Tests.Vision;

public class GaborTrainingTests
{
    [Fact]
    public void A_child_who_sees_each_E_gets_smaller_ones_up_to_the_last()
    {
        var play = Play.Open(new GaborTrainingScene()).Tap("开始");
        var screens = play.The<zyzzUIManager>();
        foreach (var (acuity, side, stroke) in (ReadOnlySpan<(string, int, int)>)
            [("0.1", 580, 116), ("0.2", 290, 58), ("0.3", 194, 38), ("0.5", 116, 24), ("0.8", 72, 14), ("1", 58, 12), ("1.2", 48, 10), ("1.5", 38, 8)])
        {
            for (var question = 1; question <= 3; question++)
            {
                Assert.Contains($"当前测试视力: {acuity}", play.Texts);
                Assert.Contains($"题目: {question}/3", play.Texts);
                var arrow = DirectionOf(play.Look(), side, stroke) switch
                {
                    EDirection.Up => screens.upButton,
                    EDirection.Down => screens.downButton,
                    EDirection.Left => screens.leftButton,
                    _ => screens.rightButton,
                };
                play.Tap(arrow!);
                if (acuity != "1.5" || question < 3) Assert.Contains("✓ 正确", play.Texts);
                play.Wait(question < 3 ? 0.5f : 1);
            }
        }
        Assert.Contains("视力测试完成！\n视力值: 1.5\nGabor斑直径: 10.00mm\n\n请选择训练难度：", play.Texts);
    }

    /// <summary>Compares each pixel around the middle with an E of this size in all directions.</summary>
    static EDirection DirectionOf(Photo photo, int side, int stroke)
    {
        var (left, top) = ((photo.Width - side) / 2, (photo.Height - side) / 2);
        return Assert.Single(Enum.GetValues<EDirection>(), direction =>
        {
            for (var y = -10; y < side + 10; y++)
                for (var x = -10; x < side + 10; x++)
                    if (photo[left + x, top + y] != (IsInk(x, side - 1 - y, side, stroke, direction) ? Color.Black : Color.White)) return false;
            return true;
        });
    }

    /// <summary>Columns are counted from the left and rows from below.</summary>
    static bool IsInk(int column, int row, int side, int stroke, EDirection direction)
    {
        if (column < 0 || row < 0 || column >= side || row >= side) return false;
        var (middle, near, far) = ((side - stroke) / 2, 3 * side / 5, 2 * side / 5);
        return direction switch
        {
            EDirection.Up => row < stroke || IsProng(column, row < near),
            EDirection.Down => row >= side - stroke || IsProng(column, row >= far),
            EDirection.Left => column >= side - stroke || IsProng(row, column >= far),
            _ => column < stroke || IsProng(row, column < near),
        };

        bool IsProng(int at, bool isOnMiddle) =>
            at < stroke || at >= side - stroke || at >= middle && at < (side + stroke) / 2 && isOnMiddle;
    }

    [Theory]
    [InlineData(0, "0.1", "49.00")]
    [InlineData(1, "0.1", "49.00")]
    [InlineData(4, "0.5", "31.67")]
    [InlineData(5, "0.8", "18.67")]
    public void The_test_ends_where_two_of_three_answers_are_wrong(int passed, string acuity, string diameter)
    {
        var play = Play.Open(new GaborTrainingScene()).Tap("开始");
        for (var level = 0; level < passed; level++) Answer(play, true, false, true);
        Answer(play, false, true, false);
        Assert.Contains($"视力测试完成！\n视力值: {acuity}\nGabor斑直径: {diameter}mm\n\n请选择训练难度：", play.Texts);
        Assert.Empty(play.Errors);
    }

    /// <summary>Answers the questions of a level; a second answer to the same question doesn't count.</summary>
    static void Answer(Play play, params ReadOnlySpan<bool> answers)
    {
        var test = play.The<zyzzVisionTest>();
        foreach (var isRight in answers)
        {
            var wrong = (EDirection)(((int)test.currentEDirection + 1) % 4);
            test.AnswerDirection(isRight ? test.currentEDirection : wrong);
            test.AnswerDirection(isRight ? wrong : test.currentEDirection);
            play.Wait(1);
        }
    }

    [Theory]
    [InlineData(0, 107)]
    [InlineData(8, 50)]
    public void Each_pixel_of_a_patch_has_its_grey(int passed, int side)
    {
        var play = Play.Open(new GaborTrainingScene()).Tap("开始");
        for (var level = 0; level < passed; level++) Answer(play, true, true, true);
        if (passed == 0) Answer(play, false, false, false);
        var photo = play.Tap("低级").Wait(0.5f).Look();

        // A patch is brightest in its middle. The first one lies in the left half.
        var (left, top) = (from y in Enumerable.Range(200, 200) from x in Enumerable.Range(300, 600) orderby photo[x, y].R descending select (x, y)).First();
        (left, top) = (left - side / 2, top - side / 2);
        var sigma = 0.3 * side / 2;
        for (var y = 0; y < side; y++)
        {
            for (var x = 0; x < side; x++)
            {
                var (dx, dy) = (x - side / 2.0, y - side / 2.0);
                var envelope = Math.Exp(-(dx * dx + dy * dy) / (2 * sigma * sigma));
                var contrast = 0.99 * envelope * Math.Cos(2 * Math.PI * 0.15 * dx) * envelope;
                var pixel = photo[left + x, top + y];
                Assert.True(pixel.R == pixel.G && pixel.G == pixel.B && Math.Abs(pixel.R - 0.5 - contrast / 2) < 2.5 / 255, $"{x}, {y}: {pixel.R}");
            }
        }
    }

    [Theory]
    [InlineData("低级")]
    [InlineData("中级")]
    [InlineData("高级")]
    public void The_pair_that_is_most_out_of_line_is_the_right_one(string difficulty)
    {
        var play = Play.Open(new GaborTrainingScene()).Tap("开始");
        Answer(play, false, false, false);
        play.Tap(difficulty);
        for (var question = 1; question <= 12; question++)
        {
            play.Frames(2);
            var pairs = play.The<zyzzTrainingLevel>().gaborPairs.OrderBy(pair => pair.rightColumn!.Heights.Sum(height => height * height)).ToList();
            var isRight = question % 4 != 0;
            play.Tap(pairs[isRight ? 2 : 0]).Tap(pairs[1]);
            Assert.Contains(isRight ? "✓ 回答正确！" : "✗ 回答错误", play.Texts);
            Assert.Contains(FormattableString.Invariant($"已完成题数: {question}\n正确率: {100f * (question - question / 4) / question:F1}%"), play.Texts);
            play.Wait(1);
        }
        Assert.Empty(play.Errors);
    }

    [Fact]
    public void Without_sounds_of_the_scene_a_right_answer_is_a_soft_tone()
    {
        var play = Play.Scene(root => root.Add<zyzzAudioFeedback>());
        play.The<zyzzAudioFeedback>().PlayCorrectSound();
        var heard = new float[7000];
        play.World.Sound.Mix(heard);
        Assert.Equal(0.5f, heard.Max(), tolerance: 0.01f);
        Assert.Equal(0.15f * 800, heard.Zip(heard.Skip(1)).Count(pair => pair.First <= 0 && pair.Second > 0), tolerance: 2);
        Assert.All(heard[6615..], sample => Assert.Equal(0, sample));
    }
}
