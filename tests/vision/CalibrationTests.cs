using Whale.Vision.GaborTraining;

namespace Whale.Tests.Vision;

/// <summary>
/// Tests the page on which a parent measures the display: they hold a travel card to the screen, and press plus or minus until the picture
/// of the card has the same size. Here, the page belongs to an exercise that measures the child's visual acuity.
/// </summary>
public class CalibrationTests
{
    /// <summary>The parent has to hold the check mark, or the link to the page, for three seconds.</summary>
    const float LongPressSeconds = 3.1f;

    [Fact]
    public void No_acuity_is_shown_on_a_display_that_nobody_has_measured()
    {
        var play = Play.Open(new GaborTrainingScene()).Tap("开始").SkipCalibration();
        const float secondsToNextLetter = 1.25f; // until each arrow, even the same one, answers it
        // Wrong answers end the test.
        for (var question = 1; question <= 3; question++)
        {
            var test = play.Get<zyzzVisionTest>();
            var wrongDirection = test.currentEDirection == zyzzVisionTest.EDirection.Up ? Key.Down : Key.Up;
            play.Tap(wrongDirection).Wait(secondsToNextLetter);
        }
        Assert.Contains(play.Texts, text => text.Contains("请选择训练难度")); // "please choose a difficulty"
        Assert.DoesNotContain(play.Texts, text => text.Contains("视力值")); // "visual acuity"
        Assert.DoesNotContain(play.Texts, text => text.Contains("mm"));
    }

    [Fact]
    public void The_check_mark_points_at_plus_and_minus_until_one_of_them_has_been_pressed()
    {
        var play = Play.Open(new GaborTrainingScene()).Tap("开始");
        var hasMinusGrown = false;
        var hasPlusGrown = false;
        play.Down(ButtonWith(Icons.Check, play));
        for (var frame = 0; frame < 240; frame++)
        {
            play.Frames(1);
            if (ButtonWith(Icons.Minus, play).Node.EffectScale > 1.1f) hasMinusGrown = true;
            if (ButtonWith(Icons.Plus, play).Node.EffectScale > 1.1f) hasPlusGrown = true;
        }
        Assert.True(hasMinusGrown);
        Assert.True(hasPlusGrown);
        Assert.False(play.World.Ruler.IsPixelSizeKnown);
    }

    [Fact]
    public void The_exercise_begins_when_a_parent_has_measured_the_display()
    {
        var play = Play.Open(new GaborTrainingScene()).Tap("开始");
        var ruler = play.World.Ruler;
        var initialPixelWidth = ruler.PixelWidth;
        Hold(Icons.Plus, seconds: 1, play);
        Hold(Icons.Check, LongPressSeconds, play);

        Assert.True(ruler.IsPixelSizeKnown);
        const float growthInOneSecond = 1.1f; // A larger card means that more pixels fit into a millimetre.
        Assert.Equal(initialPixelWidth / growthInOneSecond, ruler.PixelWidth, tolerance: 0.002f);
        Assert.Contains("当前测试视力: 0.1", play.Texts);
    }

    [Fact]
    public void A_playing_child_cant_change_the_display_size_by_accident()
    {
        var play = Calibration.OpenMeasured(new GaborTrainingScene());
        play.Tap(Calibration.LinkText).Wait(1);
        Assert.DoesNotContain(Calibration.PageTitle, play.Texts);

        play.Down(play.Get(Calibration.LinkText)).Wait(LongPressSeconds).Up();
        Hold(Icons.Plus, seconds: 1, play);
        Hold(Icons.Check, seconds: 1, play); // too short
        Assert.Equal(Calibration.PixelWidth, play.World.Ruler.PixelWidth);
    }

    [Fact]
    public void The_guide_hand_for_the_start_button_isnt_shown_on_the_page_for_the_parent()
    {
        var play = Play.Open(new GaborTrainingScene());
        play.Tap(play.Get<Demo>()).Wait(0.5f);
        Assert.NotNull(play.World.Find<GuideHand>());

        play.Tap("开始").Wait(0.5f);
        Assert.Contains(Calibration.PageTitle, play.Texts);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [Fact]
    public void No_display_counts_as_narrower_than_eighteen_centimetres()
    {
        var play = Play.Open(new GaborTrainingScene()).Tap("开始");
        Hold(Icons.Plus, seconds: 60, play); // until the card can't grow any more
        Hold(Icons.Check, LongPressSeconds, play);
        const float millimetres = 180;
        const float pixels = 1920;
        Assert.Equal(millimetres / pixels, play.World.Ruler.PixelWidth, tolerance: 0.0001f);
    }

    static void Hold(Art icon, float seconds, Play play) => play.Down(ButtonWith(icon, play)).Wait(seconds).Up();

    static Button ButtonWith(Art icon, Play play) =>
        play.World.FindAll<Button>().Single(button => button.Node.GetInChildren<Picture>()?.Art == icon);
}
