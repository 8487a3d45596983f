using Whale.Vision.GaborTraining;
using static Whale.Vision.GaborTraining.zyzzVisionTest;

namespace Whale.Tests.Vision;

public class GaborTrainingTests
{
    /// <summary>Height of the letter E for each visual acuity, at a viewing distance of two metres.</summary>
    static readonly (string Acuity, float Millimetres)[] Levels =
        [("0.1", 29), ("0.2", 14.5f), ("0.3", 9.7f), ("0.5", 5.8f), ("0.8", 3.6f), ("1", 2.9f), ("1.2", 2.4f), ("1.5", 1.9f)];

    [Theory]
    [InlineData(0.2f, "1.5", "10.00")]
    [InlineData(0.5f, "1", "25.00")]
    [InlineData(0.6f, "0.8", "56.00")]
    public void Each_E_has_its_exact_size_down_to_the_finest_the_display_can_show(float pixel, string finest, string diameter)
    {
        var play = Play.Open(new GaborTrainingScene());
        play.Screenshot();
        play.World.Ruler.PixelWidth = pixel;
        play.Tap("开始");
        foreach (var (acuity, millimetres) in Levels.TakeWhile(level => level.Acuity != finest).Append(Levels.First(level => level.Acuity == finest)))
        {
            for (var question = 1; question <= 3; question++)
            {
                Assert.Contains($"当前测试视力: {acuity}", play.Texts);
                Assert.Contains($"题目: {question}/3", play.Texts);
                var (side, open) = SeenE.Measure(play.Screenshot());
                Assert.Equal(millimetres, side * pixel, millimetres * 0.03f);
                play.Tap(open);
                if (acuity != finest || question < 3) Assert.Contains("✓ 正确", play.Texts);
                play.Wait(question < 3 ? 0.5f : 1);
            }
        }
        Assert.Contains($"视力测试完成！\n视力值: {finest}\nGabor斑直径: {diameter}mm\n\n请选择训练难度：", play.Texts);
        Assert.Equal(finest != "1.5", play.Texts.Any(text => text.Contains("显示不了更小的 E")));
    }

    [Fact]
    public void An_unknown_display_is_measured_with_a_bank_card_or_no_acuity_is_shown()
    {
        var play = Play.Open(new GaborTrainingScene()).Tap("开始").Tap("没有卡");
        Answer(play, false, false, false);
        Assert.DoesNotContain(play.Texts, text => text.Contains("视力值") || text.Contains("mm"));

        play = Play.Open(new GaborTrainingScene()).Tap("开始");
        var ruler = play.World.Ruler;
        var pixel = ruler.PixelWidth;
        var stirred = new HashSet<Art>();
        play.Down(With(play, Icons.Check)); // The check mark is disabled until the plus or minus button has been pressed.
        for (var frame = 0; frame < 240; frame++)
            stirred.UnionWith(((Art[])[Icons.Minus, Icons.Plus]).Where(icon => With(play.Frames(1), icon).Node.EffectScale > 1.1f));
        Assert.Equal([Icons.Minus, Icons.Plus], stirred);
        Assert.False(ruler.IsCalibrated);
        play.Up();
        Hold(play, Icons.Plus, 1);
        Hold(play, Icons.Check, 3.1f);
        Assert.True(ruler.IsCalibrated);
        Assert.Equal(pixel / 1.1f, ruler.PixelWidth, 0.002f);
        Assert.Contains("当前测试视力: 0.1", play.Texts);
    }

    [Fact]
    public void A_playing_child_cant_change_the_display_size_by_accident()
    {
        const string page = "屏幕大小不对？请大人按住三秒";
        var play = Begin().Tap(Key.Escape).Tap(page).Wait(1);
        Assert.DoesNotContain("屏幕有多大？", play.Texts);
        play.Down(play.Get(page)).Wait(3.2f).Up();
        Hold(play, Icons.Plus, 60);
        Hold(play, Icons.Check, 1);
        Assert.Equal(0.2f, play.World.Ruler.PixelWidth);
        Hold(play, Icons.Check, 3.1f);
        Assert.Equal(180 / 1920f, play.World.Ruler.PixelWidth, 0.0001f); // The smallest width that can be chosen is 180 mm.
    }

    static void Hold(Play play, Art icon, float seconds) => play.Down(With(play, icon)).Wait(seconds).Up();

    static Button With(Play play, Art icon) => play.World.FindAll<Button>().Single(button => button.Node.GetInChildren<Picture>()?.Art == icon);

    [Theory]
    [InlineData(0, "0.1", "21.33")]
    [InlineData(1, "0.1", "21.33")]
    [InlineData(4, "0.5", "21.33")]
    [InlineData(5, "0.8", "18.67")]
    public void The_test_ends_when_two_of_three_answers_are_wrong(int passed, string acuity, string diameter)
    {
        var play = Begin();
        for (var level = 0; level < passed; level++) Answer(play, true, false, true);
        Answer(play, false, true, false);
        Assert.Contains($"视力测试完成！\n视力值: {acuity}\nGabor斑直径: {diameter}mm\n\n请选择训练难度：", play.Texts);
    }

    [Fact]
    public void A_child_who_goes_back_after_a_test_starts_the_next_one_from_the_beginning()
    {
        var play = Begin();
        Answer(play, true, true, true, false, false, false);
        play.Tap(Key.Escape);
        Assert.Contains("E 朝哪边？", play.Texts);
        play.Tap("开始");
        Assert.Contains("当前测试视力: 0.1", play.Texts);
        Assert.Contains("题目: 1/3", play.Texts);
    }

    /// <summary>Begins the vision test on a high-DPI display.</summary>
    static Play Begin()
    {
        var play = Play.Open(new GaborTrainingScene());
        play.World.Ruler.PixelWidth = 0.2f;
        return play.Tap("开始");
    }

    /// <summary>Answers the questions of a level. Answers each one twice, because the second answer must not count.</summary>
    static void Answer(Play play, params ReadOnlySpan<bool> answers)
    {
        var test = play.Get<zyzzVisionTest>();
        foreach (var isRight in answers)
        {
            var wrong = (EDirection)(((int)test.currentEDirection + 1) % 4);
            test.AnswerDirection(isRight ? test.currentEDirection : wrong);
            test.AnswerDirection(isRight ? wrong : test.currentEDirection);
            play.Wait(1);
        }
    }

    [Theory]
    [InlineData(0, 107, 49)]
    [InlineData(4, 107, 31.67)]
    [InlineData(8, 50, 10)]
    public void Each_pixel_of_a_patch_has_the_exact_grey_for_the_childs_acuity(int passed, int side, double diameter)
    {
        var play = Begin();
        for (var level = 0; level < passed; level++) Answer(play, true, true, true);
        if (passed < 8) Answer(play, false, false, false);
        var screenshot = play.Tap("低级").Wait(0.5f).Screenshot();

        // The brightest pixels lie in the centre of the left Gabor patch.
        var bright = (from y in Enumerable.Range(200, 200) from x in Enumerable.Range(300, 600) orderby screenshot[x, y].R descending select (x, y)).Take(500).ToList();
        var middle = bright.Where(pixel => screenshot[pixel.x, pixel.y].R == screenshot[bright[0].x, bright[0].y].R && Math.Abs(pixel.x - bright[0].x) < side / 2).ToList();
        var left = (int)Math.Floor(middle.Average(pixel => pixel.x)) - side / 2;
        var top = (int)Math.Floor(middle.Average(pixel => pixel.y)) - side / 2;
        var sigma = 0.3 * side / 2;
        for (var y = 0; y < side; y++)
        {
            for (var x = 0; x < side; x++)
            {
                var (dx, dy) = (x - side / 2.0, y - side / 2.0);
                var envelope = Math.Exp(-(dx * dx + dy * dy) / (2 * sigma * sigma));
                var contrast = 0.99 * envelope * Math.Cos(2 * Math.PI * 1.5 / diameter * dx) * envelope;
                var pixel = screenshot[left + x, top + y];
                Assert.True(pixel.R == pixel.G && pixel.G == pixel.B && Math.Abs(pixel.R - 0.5 - contrast / 2) < 2.5 / 255, $"Pixel {x}, {y} of the patch is {pixel} instead of a grey of {0.5 + contrast / 2}.");
            }
        }
    }

    [Theory]
    [InlineData("低级", 0.4f)]
    [InlineData("中级", 0.6f)]
    [InlineData("高级", 0.4f)]
    public void The_least_aligned_pair_is_the_right_answer(string difficulty, float patches)
    {
        var squares = new List<float>();
        var play = Begin();
        Answer(play, false, false, false);
        play.Tap(difficulty);
        for (var question = 1; question <= 12; question++)
        {
            play.Frames(2);
            var pairs = play.Get<zyzzTrainingLevel>().gaborPairs.OrderBy(pair => pair.rightColumn!.Heights.Sum(height => height * height)).ToList();
            squares.AddRange(pairs[2].rightColumn!.Heights.Select(height => MathF.Pow(height / pairs[2].rightColumn!.Size.Y, 2)));
            var isRight = question % 4 != 0;
            play.Tap(pairs[isRight ? 2 : 0]).Tap(pairs[1]);
            Assert.Contains(isRight ? "✓ 回答正确！" : "✗ 回答错误", play.Texts);
            Assert.Contains(FormattableString.Invariant($"已完成题数: {question}\n正确率: {100f * (question - question / 4) / question:F1}%"), play.Texts);
            play.Wait(1);
        }
        Assert.Equal(patches, MathF.Sqrt(squares.Average()), tolerance: 0.06f);
    }

    [Fact]
    public void A_right_answer_plays_a_soft_tone_if_the_scene_has_no_sounds()
    {
        var play = Play.Scene(root => root.Add<zyzzAudioFeedback>());
        play.Get<zyzzAudioFeedback>().PlayCorrectSound();
        var heard = new float[7000];
        play.Frames(1).World.Sound.Mix(heard);
        Assert.Equal(0.5f, heard.Max(), tolerance: 0.01f);
        Assert.Equal(0.15f * 800, heard.Zip(heard.Skip(1)).Count(pair => pair.First <= 0 && pair.Second > 0), tolerance: 2);
        Assert.All(heard[6615..], sample => Assert.Equal(0, sample));
    }
}
