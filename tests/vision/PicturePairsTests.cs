using Whale.Vision.PicturePairs;
using Whale.Vision.RedBlue;

namespace Whale.Tests.Vision;

/// <summary>
/// Tests the exercise in which a red and a blue picture move apart and back together, so that the eyes diverge. The pictures move by
/// themselves until the child presses a button. Then they are in manual mode.
/// </summary>
public class PicturePairsTests
{
    // Keys of the buttons.
    const Key Separate = Key.Left;
    const Key Merge = Key.Right;
    const Key PreviousPair = Key.Up;
    const Key NextPair = Key.Down;

    /// <summary>Distance of each picture from the centre when the eyes diverge the most, in screen points.</summary>
    const float MaxDistance = RedBluePair.MaxOffsetMillimetres / Calibration.PixelWidth;

    readonly Play play = Calibration.OpenMeasured(new PicturePairsScene()).Tap("开始");

    skImageController Images => play.Get<skImageController>();
    skUIManager UI => play.Get<skUIManager>();

    [Fact]
    public void The_pictures_separate_and_merge_in_a_cycle()
    {
        // The pictures move for 2 s in each direction, and rest for 0.2 s at each end.
        play.Wait(2.1f);
        AssertDistance(MaxDistance);
        play.Wait(2.2f);
        AssertDistance(0);
    }

    [Fact]
    public void The_slider_sets_the_speed_of_the_pictures()
    {
        play.Wait(4.3f); // The pictures have merged, and rest for another 0.1 s.
        play.Get<Slider>().Value = 2; // Two movements per second, so each takes 0.5 s.
        play.Wait(0.45f);
        Assert.InRange(Images.CurrentSeparation, 0.4f, 0.9f);
        play.Wait(0.3f);
        AssertDistance(MaxDistance);
    }

    /// <param name="distance">Distance of each picture from the centre, in screen points. The eyes diverge.</param>
    void AssertDistance(float distance)
    {
        Assert.Equal(distance, Images.pair.Red.Node.LocalPosition.X);
        Assert.Equal(-distance, Images.pair.Blue.Node.LocalPosition.X);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(20)]
    public void Twelve_taps_separate_the_pictures_at_any_frame_rate(int updateRate)
    {
        play.UpdateRate = updateRate;
        ShowNextPairInManualMode();
        for (var step = 1; step <= 3; step++) play.Tap(Separate);
        Assert.Equal(3 / 12f, Images.CurrentSeparation, tolerance: 0.001f);
        play.Tap(UI.mergeButton);
        Assert.Equal(2 / 12f, Images.CurrentSeparation, tolerance: 0.001f);

        for (var step = 1; step <= 12; step++) play.Tap(Separate); // two steps more than it takes
        AssertDistance(MaxDistance);
    }

    [Theory]
    [InlineData(309)]
    [InlineData(344)]
    public void Twelve_taps_join_the_pictures_on_a_display_of_any_width(float millimetres)
    {
        play.World.Ruler.SetDisplay("Display", new(1920, 1080), millimetres);
        ShowNextPairInManualMode();
        play.Wait(3); // until the pictures are apart
        for (var step = 1; step <= 12; step++) play.Tap(Merge);
        Assert.Equal(0, Images.CurrentSeparation);
        Assert.False(Images.CanBeJoined);
    }

    [Fact]
    public void Enlarging_the_window_doesnt_move_the_pictures_too_far_apart()
    {
        var largeWindow = play.World.WindowSize;
        play.World.SetWindowSize(largeWindow / 2);
        ShowNextPairInManualMode();
        for (var step = 1; step <= 12; step++) play.Tap(Separate);
        Assert.Equal(1, Images.CurrentSeparation, tolerance: 0.001f);

        play.World.SetWindowSize(largeWindow);
        play.Frames(1);
        AssertDistance(MaxDistance);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(20)]
    public void A_held_button_separates_the_pictures_at_any_frame_rate(int updateRate)
    {
        play.UpdateRate = updateRate;
        ShowNextPairInManualMode();
        AssertDistance(0);
        play.Down(UI.separateButton).Wait(5).Up();
        AssertDistance(MaxDistance);
    }

    /// <summary>
    /// Shows a pair of pictures that are together. They move apart by themselves 0.8 s later, unless the child moves them step by step
    /// before.
    /// </summary>
    void ShowNextPairInManualMode()
    {
        play.Wait(2.1f); // until the pictures are apart
        play.Tap(Merge); // switches to manual mode
        play.Tap(NextPair);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(2)]
    [InlineData(4.25f)]
    public void A_held_button_merges_the_pictures_from_any_starting_point(float secondsBeforePress)
    {
        play.Wait(secondsBeforePress);
        for (var round = 1; round <= 3; round++)
        {
            var picture = Images.pair.Red.Art;
            play.Down(UI.mergeButton).Until(() => Images.CurrentSeparation == 0);

            // Meanwhile, the next pair appears in the middle and moves apart by itself. The button, which is still held, doesn't merge it.
            play.Wait(5);
            Assert.NotEqual(picture, Images.pair.Red.Art);
            AssertDistance(MaxDistance);
            play.Up().Wait(3);
            AssertDistance(MaxDistance);
        }
    }

    /// <summary>A child with a squint always sees two pictures, so they press at once, again and again.</summary>
    [Theory]
    [InlineData(0.02f, 0.02f)]
    [InlineData(0.3f, 0.1f)]
    [InlineData(0.05f, 2)]
    public void Each_pair_moves_apart_even_if_the_child_presses_all_the_time(float pauseSeconds, float pressSeconds)
    {
        const int pairs = 4;
        var largestSeparation = 0f;
        for (var pair = 0; pair < pairs; pair++)
        {
            var picture = Images.pair.Red.Art;
            largestSeparation = 0;
            play.Until(() => Images.pair.Red.Art != picture, () =>
            {
                Watch(pauseSeconds);
                play.Down(UI.mergeButton);
                Watch(pressSeconds);
                play.Up();
            });
            Assert.True(largestSeparation > 0.9f);
        }

        void Watch(float seconds)
        {
            for (var frame = 0; frame < seconds * play.UpdateRate; frame++)
            {
                play.Frames(1);
                largestSeparation = MathF.Max(largestSeparation, Images.CurrentSeparation);
            }
        }
    }

    [Fact]
    public void The_guide_hand_holds_the_button_until_the_child_has_merged_two_pictures()
    {
        play.Wait(3);
        Assert.Equal(UI.mergeButton.Node, play.Get<GuideHand>().Target);

        play.Down(UI.mergeButton).Until(() => Images.CurrentSeparation == 0);
        play.Up().Wait(1);
        Assert.Null(play.World.Find<GuideHand>());

        play.Tap(Key.Escape).Tap("开始").Wait(1);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [Fact]
    public void The_demo_on_the_first_page_begins_again_when_the_child_returns()
    {
        play.Tap(Key.Escape).Wait(1);
        // At this time, the pictures of the demo are apart, so the eyes diverge. The offset is then negative.
        var demoPictures = Assert.Single(play.World.FindAll<RedBluePair>());
        Assert.True(demoPictures.Offset < 0);

        play.Tap("开始").Wait(1).Tap(Key.Escape).Wait(1);
        Assert.True(demoPictures.Offset < 0);
    }

    [Fact]
    public void No_timer_continues_after_the_child_has_left()
    {
        var logEntries = new List<string>();
        play.World.Log.Written += entry => logEntries.Add(entry.Text);

        play.Wait(3).Down(UI.mergeButton).Until(() => Images.CurrentSeparation == 0);
        play.Up().Tap(Key.Escape);
        play.Wait(3); // Without the child leaving, the next pair would have appeared and moved apart by now.
        Assert.Empty(logEntries);
    }

    [Fact]
    public void The_five_pictures_appear_in_a_cycle()
    {
        var firstPicture = Images.pair.Red.Art;
        var pictures = new HashSet<Art?>();
        for (var i = 0; i < 5; i++)
        {
            play.Tap(PreviousPair);
            pictures.Add(Images.pair.Red.Art);
        }
        Assert.Equal(5, pictures.Count);
        Assert.Equal(firstPicture, Images.pair.Red.Art);
    }
}
