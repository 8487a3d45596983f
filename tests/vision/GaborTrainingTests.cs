using Whale.App;
using Whale.Engine.Storage;
using Whale.Vision.GaborTraining;
using static Whale.Vision.GaborTraining.zyzzVisionTest;

namespace Whale.Tests.Vision;

/// <summary>
/// Tests an exercise with two parts. First, the child shows on which side a letter E is open, until the letters are too small. Then they
/// train with Gabor patches, whose size depends on the child's visual acuity. Each possible answer is a pair of rows of patches, side by
/// side. The right answer is the pair whose rows are the least aligned.
/// </summary>
public class GaborTrainingTests
{
    // Answers to the questions of the acuity test.
    const bool Right = true;
    const bool Wrong = false;

    /// <summary>Seconds from an answer of the acuity test until each arrow, even the same one, answers the next question.</summary>
    const float SecondsToNextLetter = 1.25f;

    /// <summary>Seconds from an answer of the training until the child has seen the next patches.</summary>
    const float SecondsToNextPatches = 1.8f;

    // Difficulties of the training.
    const string Easy = "低级";
    const string Medium = "中级";
    const string Hard = "高级";

    /// <summary>Height of the letter E for each visual acuity, at a viewing distance of two metres.</summary>
    static readonly (string Acuity, float Millimetres)[] Levels =
    [
        ("0.1", 29), ("0.2", 14.5f), ("0.3", 9.7f), ("0.5", 5.8f),
        ("0.8", 3.6f), ("1", 2.9f), ("1.2", 2.4f), ("1.5", 1.9f),
    ];

    [Theory]
    // The wider the pixels, the larger is the smallest E that the display can show.
    [InlineData(0.2f, "1.5", "10.00")] // From an acuity of 1, a patch is 50 pixels wide: 50 × 0.2 mm.
    [InlineData(0.5f, "1", "25.00")] // 50 × 0.5 mm
    [InlineData(0.6f, "0.8", "56.00")] // For an acuity of 0.8, a patch is 93.3 pixels wide: 93.3 × 0.6 mm.
    public void Each_E_has_its_exact_size_down_to_the_finest_the_display_can_show(float pixelWidth, string finestAcuity, string patchMM)
    {
        var play = Calibration.OpenForScreenshots(new GaborTrainingScene(), pixelWidth).Tap("开始");
        var finestLevel = Array.FindIndex(Levels, level => level.Acuity == finestAcuity);
        foreach (var (acuity, millimetres) in Levels[..(finestLevel + 1)])
        {
            Assert.Contains($"当前测试视力: {acuity}", play.Texts);
            for (var question = 1; question <= 3; question++)
            {
                Assert.Contains($"题目: {question}/3", play.Texts);
                var (height, arrowKey) = LetterE.Measure(play.Screenshot());
                Assert.Equal(millimetres, height * pixelWidth, tolerance: millimetres * 0.03f);
                play.Tap(arrowKey).Wait(SecondsToNextLetter);
            }
        }
        Assert.Contains(ResultText(finestAcuity, patchMM), play.Texts);

        var couldSeeSmallerE = finestAcuity != "1.5";
        var isLimitedByDisplay = play.Texts.Any(text => text.Contains("显示不了更小的 E")); // "can't show a smaller E"
        Assert.Equal(couldSeeSmallerE, isLimitedByDisplay);
    }

    /// <summary>Children copy the picture as if it were a mirror.</summary>
    [Theory]
    [InlineData(Eye.Right, -1, "好眼（左眼）")]
    [InlineData(Eye.Left, 1, "好眼（右眼）")]
    public void The_first_page_shows_the_good_eye_covered(Eye trainedEye, int coveredSide, string goodEye)
    {
        var settings = GameSettings.Open(new MemorySettings());
        settings.ForGame(player: 0, game: "").Set("TrainedEye", (int)trainedEye);
        var play = Play.Open(new GaborTrainingScene(), settings);
        Assert.Equal(coveredSide, MathF.Sign(EyePatches(play).Single().Node.LocalPosition2D.X));
        Assert.Contains(play.Texts, text => text.Contains(goodEye));
    }

    /// <summary>This is the first game in the list, so most families open it before any game has asked for the weak eye.</summary>
    [Fact]
    public void The_first_page_covers_no_eye_before_one_has_been_chosen() => Assert.Empty(EyePatches(Play.Open(new GaborTrainingScene())));

    static IEnumerable<RoundedPanel> EyePatches(Play play) => play.World.FindAll<RoundedPanel>().Where(panel => panel.Color == Theme.Ink);

    [Fact]
    public void The_arrow_key_for_the_open_side_of_the_E_is_the_right_answer()
    {
        var play = Begin();
        for (var question = 1; question <= 6; question++)
        {
            var (_, arrowKey) = LetterE.Measure(play.Screenshot());
            play.Tap(arrowKey);
            Assert.Contains("✓ 正确", play.Texts);
            play.Wait(SecondsToNextLetter);
        }
    }

    /// <param name="pause">Seconds between the two taps. The next letter appears in this time.</param>
    [Theory]
    [InlineData(0.65f)]
    [InlineData(1.1f)] // a child who is slow to see that the first tap has had an effect
    public void An_answer_to_an_E_counts_once_if_the_child_taps_it_twice(float pause)
    {
        var play = Begin();
        var test = play.Get<zyzzVisionTest>();
        for (var question = 1; question <= 3; question++)
        {
            Assert.Contains($"题目: {question}/3", play.Texts);
            var rightDirection = test.currentEDirection;
            test.AnswerDirection(rightDirection);
            play.Wait(pause);
            test.AnswerDirection(rightDirection);
            play.Wait(SecondsToNextLetter);
        }
        Assert.Contains("当前测试视力: 0.2", play.Texts);
    }

    [Theory]
    // The result is the acuity of the last level that the child has passed, but at least 0.1. Patches are at most 21.33 mm wide.
    [InlineData(0, "0.1", "21.33")]
    [InlineData(1, "0.1", "21.33")]
    [InlineData(4, "0.5", "21.33")]
    [InlineData(5, "0.8", "18.67")]
    public void The_test_ends_when_two_of_three_answers_are_wrong(int passedLevels, string acuity, string patchMM)
    {
        var play = Begin();
        for (var level = 0; level < passedLevels; level++) AnswerLevel(play, Right, Wrong, Right);
        AnswerLevel(play, Wrong, Right, Wrong);
        Assert.Contains(ResultText(acuity, patchMM), play.Texts);
    }

    /// <summary>The text after the acuity test.</summary>
    /// <param name="patchMM">Diameter of the Gabor patches in millimetres.</param>
    static string ResultText(string acuity, string patchMM) =>
        $"视力测试完成！\n视力值: {acuity}\nGabor斑直径: {patchMM}mm\n\n请选择训练难度：";

    [Fact]
    public void A_child_who_goes_back_after_a_test_starts_the_next_one_from_the_beginning()
    {
        var play = Begin();
        AnswerLevel(play, Right, Right, Right);
        AnswerLevel(play, Wrong, Wrong, Wrong);
        play.Tap(Key.Escape);
        Assert.Contains("E 朝哪边？", play.Texts); // "Which side is the E open on?", on the first page

        play.Tap("开始");
        Assert.Contains("当前测试视力: 0.1", play.Texts);
        Assert.Contains("题目: 1/3", play.Texts);
    }

    [Fact]
    public void Going_back_needs_a_confirmation_until_the_training_begins()
    {
        var play = Begin();
        var ui = play.Get<zyzzUIManager>();
        Assert.True(ui.HasUnsavedProgress);
        AnswerLevel(play, Wrong, Wrong, Wrong); // The child now chooses the difficulty.
        Assert.True(ui.HasUnsavedProgress);
        play.Tap(Easy);
        Assert.False(ui.HasUnsavedProgress);
        play.Tap(Key.Escape).Wait(0.5f); // leads to the choice of the difficulty
        Assert.True(ui.difficultySelectionPanel.IsOpen());
        Assert.False(ui.HasUnsavedProgress); // The child has trained, and probably wants to leave.
    }

    /// <summary>Begins the acuity test.</summary>
    static Play Begin() => Calibration.OpenMeasured(new GaborTrainingScene()).Tap("开始");

    /// <summary>Answers the three questions of a level. Answers each one twice, because the second answer must not count.</summary>
    static void AnswerLevel(Play play, params ReadOnlySpan<bool> answers)
    {
        var test = play.Get<zyzzVisionTest>();
        foreach (var isRight in answers)
        {
            var rightDirection = test.currentEDirection;
            var wrongDirection = rightDirection == EDirection.Up ? EDirection.Down : EDirection.Up;
            test.AnswerDirection(isRight ? rightDirection : wrongDirection);
            test.AnswerDirection(isRight ? wrongDirection : rightDirection);
            play.Wait(SecondsToNextLetter);
        }
    }

    /// <param name="size">Width of a patch in pixels. It is at most 107, so that six patches fit side by side.</param>
    /// <param name="pixelsPerCycle">Width of a light and a dark bar together. The better the child sees, the narrower they are.</param>
    [Theory]
    [InlineData(0, 107, 32.67)]
    [InlineData(4, 107, 21.11)]
    [InlineData(8, 50, 6.667)]
    public void Each_pixel_of_a_patch_has_the_exact_grey_for_the_childs_acuity(int passedLevels, int size, double pixelsPerCycle)
    {
        var play = Begin();
        for (var level = 0; level < passedLevels; level++) AnswerLevel(play, Right, Right, Right);
        var hasPassedAllLevels = passedLevels == Levels.Length;
        if (!hasPassedAllLevels) AnswerLevel(play, Wrong, Wrong, Wrong);

        var screenshot = play.Tap(Easy).Wait(0.5f).Screenshot();
        var patch = new GaborPatch(screenshot, size);
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                var color = patch.ColorAt(x, y);
                var expectedGrey = patch.ExpectedGreyAt(x, y, pixelsPerCycle);
                var isGrey = color.R == color.G && color.G == color.B;
                var isExact = Math.Abs(color.R - expectedGrey) < 2.5 / 255;
                Assert.True(isGrey && isExact, $"Pixel {x}, {y} of the patch is {color} instead of a grey of {expectedGrey}.");
            }
        }
    }

    [Theory]
    [InlineData(Easy)]
    [InlineData(Medium)]
    [InlineData(Hard)]
    public void The_least_aligned_pair_is_the_right_answer(string difficulty)
    {
        var play = BeginTraining(difficulty);
        for (var question = 1; question <= 12; question++)
        {
            play.Tap(LeastAlignedPair(play));
            Assert.Contains("✓ 回答正确！", play.Texts);
            play.Wait(SecondsToNextPatches);
        }
    }

    [Fact]
    public void Only_the_first_answer_to_each_question_counts()
    {
        var play = BeginTraining(Easy);
        play.Tap(LeastAlignedPair(play)).Tap(BestAlignedPair(play));
        Assert.Contains("✓ 回答正确！", play.Texts);
        Assert.Contains("已完成题数: 1\n正确率: 100.0%", play.Texts);

        play.Wait(SecondsToNextPatches);
        play.Tap(BestAlignedPair(play)).Tap(LeastAlignedPair(play));
        Assert.Contains("✗ 回答错误", play.Texts);
        Assert.Contains("已完成题数: 2\n正确率: 50.0%", play.Texts);
    }

    [Fact]
    public void A_second_tap_on_the_difficulty_doesnt_answer_the_first_question()
    {
        var play = Begin();
        AnswerLevel(play, Wrong, Wrong, Wrong);
        var easyButton = play.World.Viewport.ScreenPositionOf(play.Get(Easy));
        play.Tap(easyButton).Wait(0.65f).Tap(easyButton);
        Assert.Contains("已完成题数: 0\n正确率: 0.0%", play.Texts);
    }

    [Theory]
    [InlineData(Easy, 0.4f)]
    [InlineData(Medium, 0.6f)] // more than at the other levels, because one of the wrong answers is misaligned by 0.35 here
    [InlineData(Hard, 0.4f)]
    public void The_right_answer_is_misaligned_by_a_fraction_of_a_patch(string difficulty, float expectedFraction)
    {
        var play = BeginTraining(difficulty);
        for (var question = 1; question <= 12; question++)
        {
            var rightAnswer = LeastAlignedPair(play);
            Assert.Equal(expectedFraction, Misalignment(rightAnswer), tolerance: 0.001f);
            play.Tap(rightAnswer).Wait(SecondsToNextPatches);
        }
    }

    /// <summary>Ends the acuity test with wrong answers, and begins the training with Gabor patches.</summary>
    static Play BeginTraining(string difficulty)
    {
        var play = Begin();
        AnswerLevel(play, Wrong, Wrong, Wrong);
        return play.Tap(difficulty).Wait(SecondsToNextPatches);
    }

    static zyzzGaborPair LeastAlignedPair(Play play) => play.Get<zyzzTrainingLevel>().gaborPairs.MaxBy(Misalignment)!;
    static zyzzGaborPair BestAlignedPair(Play play) => play.Get<zyzzTrainingLevel>().gaborPairs.MinBy(Misalignment)!;

    /// <summary>Returns how far the patches of the right row are above or below those of the left row, as a fraction of a patch.</summary>
    static float Misalignment(zyzzGaborPair pair)
    {
        var row = pair.rightColumn; // a row, despite its name
        var patchSize = row.Size.Y;
        return RootMeanSquare(row.PatchOffsetsY.Select(offset => offset / patchSize));
    }

    static float RootMeanSquare(IEnumerable<float> numbers) => MathF.Sqrt(numbers.Average(number => number * number));

    [Fact]
    public void A_right_answer_plays_a_soft_tone_if_the_scene_has_no_sounds()
    {
        const float hertz = 800;
        const float seconds = 0.15f;
        var play = Play.Scene(root => root.Add<zyzzAudioFeedback>());
        play.Get<zyzzAudioFeedback>().PlayCorrectSound();
        var samples = new float[7000]; // a little more than the tone
        play.Frames(1).World.Sound.Mix(samples);

        const float halfVolume = 0.5f;
        Assert.Equal(halfVolume, samples.Max(), tolerance: 0.01f);

        // In each cycle, the sound wave rises above 0 once.
        var cycles = samples.Zip(samples.Skip(1)).Count(pair => pair.First <= 0 && pair.Second > 0);
        Assert.Equal(hertz * seconds, cycles, tolerance: 2);

        var toneLength = (int)MathF.Round(seconds * SoundClip.Rate);
        Assert.All(samples[toneLength..], sample => Assert.Equal(0, sample));
    }
}
