using Whale.Vision.GaborTraining;
using static Whale.Vision.GaborTraining.zyzzVisionTest;

namespace Whale.Tests.Vision;

public class GaborTrainingTests
{
    /// <summary>The width of a pixel on a high-DPI display, in millimetres.</summary>
    const float SmallPixel = 0.2f;

    /// <summary>Height of the letter E for each visual acuity, at a viewing distance of two metres.</summary>
    static readonly (string Acuity, float Millimetres)[] Levels =
    [
        ("0.1", 29), ("0.2", 14.5f), ("0.3", 9.7f), ("0.5", 5.8f),
        ("0.8", 3.6f), ("1", 2.9f), ("1.2", 2.4f), ("1.5", 1.9f),
    ];

    [Theory]
    // The wider the pixels, the earlier the test ends. A patch is at least 50 pixels wide, and wider if the test ends below an acuity of 1.
    [InlineData(0.2f, "1.5", "10.00")]
    [InlineData(0.5f, "1", "25.00")]
    [InlineData(0.6f, "0.8", "56.00")]
    public void Each_E_has_its_exact_size_down_to_the_finest_the_display_can_show(float pixelWidth, string finestAcuity, string patchMM)
    {
        var play = Play.Open(new GaborTrainingScene());
        // The width of a pixel is stored for a display. The first screenshot reveals the display, so a later one keeps this width.
        play.Screenshot();
        play.World.Ruler.PixelWidth = pixelWidth;
        play.Tap("开始");

        var finestLevel = Array.FindIndex(Levels, level => level.Acuity == finestAcuity);
        foreach (var (acuity, millimetres) in Levels.Take(finestLevel + 1))
        {
            for (var question = 1; question <= 3; question++)
            {
                Assert.Contains($"当前测试视力: {acuity}", play.Texts);
                Assert.Contains($"题目: {question}/3", play.Texts);
                var (height, arrowKey) = LetterE.Measure(play.Screenshot());
                Assert.Equal(millimetres, height * pixelWidth, tolerance: millimetres * 0.03f);

                play.Tap(arrowKey);
                var isLastQuestion = acuity == finestAcuity && question == 3;
                if (!isLastQuestion) Assert.Contains("✓ 正确", play.Texts);
                play.Wait(question < 3 ? 0.5f : 1);
            }
        }
        Assert.Contains($"视力测试完成！\n视力值: {finestAcuity}\nGabor斑直径: {patchMM}mm\n\n请选择训练难度：", play.Texts);
        var isLimitedByDisplay = play.Texts.Any(text => text.Contains("显示不了更小的 E"));
        Assert.Equal(finestAcuity != "1.5", isLimitedByDisplay);
    }

    [Fact]
    public void An_unknown_display_is_measured_with_a_bank_card_or_no_acuity_is_shown()
    {
        var play = Play.Open(new GaborTrainingScene()).Tap("开始").Tap("没有卡"); // "no card"
        Answer(play, false, false, false);
        Assert.DoesNotContain(play.Texts, text => text.Contains("视力值") || text.Contains("mm"));

        play = Play.Open(new GaborTrainingScene()).Tap("开始");
        var ruler = play.World.Ruler;
        var reportedPixelWidth = ruler.PixelWidth;

        // The check mark is disabled until the plus or minus button has been pressed. It makes these two buttons pulse instead.
        var hasMinusPulsed = false;
        var hasPlusPulsed = false;
        play.Down(ButtonWith(play, Icons.Check));
        for (var frame = 0; frame < 240; frame++)
        {
            play.Frames(1);
            if (ButtonWith(play, Icons.Minus).Node.EffectScale > 1.1f) hasMinusPulsed = true;
            if (ButtonWith(play, Icons.Plus).Node.EffectScale > 1.1f) hasPlusPulsed = true;
        }
        Assert.True(hasMinusPulsed);
        Assert.True(hasPlusPulsed);
        Assert.False(ruler.IsPixelSizeKnown);
        play.Up();

        Hold(play, Icons.Plus, 1);
        Hold(play, Icons.Check, 3.1f);
        Assert.True(ruler.IsPixelSizeKnown);
        const float growthInOneSecond = 1.1f; // A larger card means that more pixels fit into a millimetre.
        Assert.Equal(reportedPixelWidth / growthInOneSecond, ruler.PixelWidth, tolerance: 0.002f);
        Assert.Contains("当前测试视力: 0.1", play.Texts);
    }

    [Fact]
    public void A_playing_child_cant_change_the_display_size_by_accident()
    {
        const string calibrationLink = "屏幕大小不对？请大人按住三秒";
        var play = Begin().Tap(Key.Escape);
        play.Tap(calibrationLink).Wait(1);
        Assert.DoesNotContain("屏幕有多大？", play.Texts);

        play.Down(play.Get(calibrationLink)).Wait(3.2f).Up();
        Hold(play, Icons.Plus, 60); // until the card can't grow any more
        Hold(play, Icons.Check, 1);
        Assert.Equal(SmallPixel, play.World.Ruler.PixelWidth);

        Hold(play, Icons.Check, 3.1f);
        const float minDisplayWidth = 180; // in millimetres
        Assert.Equal(minDisplayWidth / 1920f, play.World.Ruler.PixelWidth, tolerance: 0.0001f);
    }

    static void Hold(Play play, Art icon, float seconds) => play.Down(ButtonWith(play, icon)).Wait(seconds).Up();

    static Button ButtonWith(Play play, Art icon) =>
        play.World.FindAll<Button>().Single(button => button.Node.GetInChildren<Picture>()?.Art == icon);

    [Theory]
    // Patches are at most 107 pixels wide, which are 21.33 mm.
    [InlineData(0, "0.1", "21.33")]
    [InlineData(1, "0.1", "21.33")]
    [InlineData(4, "0.5", "21.33")]
    [InlineData(5, "0.8", "18.67")]
    public void The_test_ends_when_two_of_three_answers_are_wrong(int passedLevels, string acuity, string patchDiameter)
    {
        var play = Begin();
        for (var level = 0; level < passedLevels; level++) Answer(play, true, false, true);
        Answer(play, false, true, false);
        Assert.Contains($"视力测试完成！\n视力值: {acuity}\nGabor斑直径: {patchDiameter}mm\n\n请选择训练难度：", play.Texts);
    }

    [Fact]
    public void A_child_who_goes_back_after_a_test_starts_the_next_one_from_the_beginning()
    {
        var play = Begin();
        Answer(play, true, true, true);
        Answer(play, false, false, false);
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
        play.World.Ruler.PixelWidth = SmallPixel; // until the first screenshot, which is long enough for tests that don't measure an E
        return play.Tap("开始");
    }

    /// <summary>Answers the questions of a level. Answers each one twice, because the second answer must not count.</summary>
    /// <param name="answers">Whether each answer is right.</param>
    static void Answer(Play play, params ReadOnlySpan<bool> answers)
    {
        var test = play.Get<zyzzVisionTest>();
        foreach (var isRight in answers)
        {
            var right = test.currentEDirection;
            var wrong = (EDirection)(((int)right + 1) % 4);
            test.AnswerDirection(isRight ? right : wrong);
            test.AnswerDirection(isRight ? wrong : right);
            play.Wait(1);
        }
    }

    [Theory]
    // Large patches are never wider than 107 points, because six of them have to fit side by side. Only their bars depend on the intended
    // diameter, which is given here. The text after the test shows the diameter on the screen instead.
    [InlineData(0, 107, 49)]
    [InlineData(4, 107, 31.67)]
    [InlineData(8, 50, 10)]
    public void Each_pixel_of_a_patch_has_the_exact_grey_for_the_childs_acuity(int passedLevels, int size, double diameterMM)
    {
        var play = Begin();
        for (var level = 0; level < passedLevels; level++) Answer(play, true, true, true);
        if (passedLevels < Levels.Length) Answer(play, false, false, false);
        var screenshot = play.Tap("低级").Wait(0.5f).Screenshot();

        var (left, top) = FindPatch(screenshot, size);
        var sigma = 0.3 * size / 2;
        const double smallestDiameterMM = 10;
        const double frequencyOfSmallestPatch = 0.15; // in cycles per point
        var frequency = frequencyOfSmallestPatch * smallestDiameterMM / diameterMM;
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                var offsetX = x - size / 2.0;
                var offsetY = y - size / 2.0;
                var envelope = Math.Exp(-(offsetX * offsetX + offsetY * offsetY) / (2 * sigma * sigma));
                // The envelope counts twice, because it is also the opacity of the patch on its grey background.
                var contrast = 0.99 * envelope * Math.Cos(2 * Math.PI * frequency * offsetX) * envelope;
                var grey = 0.5 + contrast / 2;

                var pixel = screenshot[left + x, top + y];
                var isGrey = pixel.R == pixel.G && pixel.G == pixel.B;
                var isExact = Math.Abs(pixel.R - grey) < 2.5 / 255;
                Assert.True(isGrey && isExact, $"Pixel {x}, {y} of the patch is {pixel} instead of a grey of {grey}.");
            }
        }
    }

    /// <summary>Returns the upper left corner of a patch in the first row. The brightest pixels lie in its centre.</summary>
    static (int Left, int Top) FindPatch(Screenshot screenshot, int size)
    {
        var pixels =
            from y in Enumerable.Range(200, 200)
            from x in Enumerable.Range(300, 600)
            orderby screenshot[x, y].R descending
            select (X: x, Y: y);
        var brightPixels = pixels.Take(500).ToList();
        var brightest = brightPixels[0];
        // Several patches have equally bright pixels in their centres. Only those around the first one belong to the same patch.
        var centralPixels = brightPixels
            .Where(pixel => screenshot[pixel.X, pixel.Y].R == screenshot[brightest.X, brightest.Y].R)
            .Where(pixel => Math.Abs(pixel.X - brightest.X) < size / 2)
            .ToList();
        var centerX = (int)Math.Floor(centralPixels.Average(pixel => pixel.X));
        var centerY = (int)Math.Floor(centralPixels.Average(pixel => pixel.Y));
        return (centerX - size / 2, centerY - size / 2);
    }

    [Theory]
    // Misalignment of the right answer, in patch widths. It is largest at the middle level, where the wrong answers are clearly misaligned
    // too.
    [InlineData("低级", 0.4f)]
    [InlineData("中级", 0.6f)]
    [InlineData("高级", 0.4f)]
    public void The_least_aligned_pair_is_the_right_answer(string difficulty, float expectedMisalignment)
    {
        var play = Begin();
        Answer(play, false, false, false);
        play.Tap(difficulty);

        var squaredOffsets = new List<float>(); // for the root mean square of all offsets
        var rightAnswers = 0;
        for (var question = 1; question <= 12; question++)
        {
            play.Frames(2);
            // From the best aligned pair to the worst.
            var pairs = play.Get<zyzzTrainingLevel>().gaborPairs.OrderBy(Misalignment).ToList();
            var leastAligned = pairs[2];
            var patchSize = leastAligned.rightColumn.Size.Y;
            squaredOffsets.AddRange(leastAligned.rightColumn.PatchOffsetsY.Select(offset => MathF.Pow(offset / patchSize, 2)));

            // Each fourth answer is wrong. The second tap must not count.
            var isRight = question % 4 != 0;
            if (isRight) rightAnswers++;
            play.Tap(isRight ? leastAligned : pairs[0]).Tap(pairs[1]);
            Assert.Contains(isRight ? "✓ 回答正确！" : "✗ 回答错误", play.Texts);
            var accuracy = 100f * rightAnswers / question;
            Assert.Contains(FormattableString.Invariant($"已完成题数: {question}\n正确率: {accuracy:F1}%"), play.Texts);
            play.Wait(1);
        }
        var rootMeanSquare = MathF.Sqrt(squaredOffsets.Average());
        Assert.Equal(expectedMisalignment, rootMeanSquare, tolerance: 0.06f);

        static float Misalignment(zyzzGaborPair pair) => pair.rightColumn.PatchOffsetsY.Sum(offset => offset * offset);
    }

    [Fact]
    public void A_right_answer_plays_a_soft_tone_if_the_scene_has_no_sounds()
    {
        const int toneLength = 6615; // 0.15 seconds
        const int hertz = 800;
        var play = Play.Scene(root => root.Add<zyzzAudioFeedback>());
        play.Get<zyzzAudioFeedback>().PlayCorrectSound();

        var samples = new float[7000];
        play.Frames(1).World.Sound.Mix(samples);
        Assert.Equal(0.5f, samples.Max(), tolerance: 0.01f);
        var cycles = samples.Zip(samples.Skip(1)).Count(pair => pair.First <= 0 && pair.Second > 0);
        Assert.Equal(0.15f * hertz, cycles, tolerance: 2);
        Assert.All(samples[toneLength..], sample => Assert.Equal(0, sample));
    }
}
