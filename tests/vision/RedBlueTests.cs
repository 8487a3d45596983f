using Whale.Tests.Games;
using Whale.Vision.Looming;
using Whale.Vision.PicturePairs;
using Whale.Vision.RedBlue;
using Whale.Vision.RingAndFish;
using Whale.Vision.SupplyDrop;
using Whale.Vision.WhaleClimb;

namespace Whale.Tests.Vision;

/// <summary>Checks that each eye sees only its own pictures through the red and blue glasses.</summary>
public class RedBlueTests
{
    /// <summary>Opens each exercise, and plays until it shows pictures for both eyes.</summary>
    static readonly Dictionary<string, Func<Play>> Exercises = new()
    {
        ["Looming"] = () => Play.Open(new LoomingScene()).Tap("左眼").Tap("开始").Wait(9),
        ["PicturePairs"] = () => Play.Open(new PicturePairsScene()).Tap("开始").SkipCalibration().Wait(1),
        ["EyeTest"] = () => Play.Open(new WhaleClimbScene()).StartEyeTest().SkipCalibration().Wait(2),
        ["WhaleClimb"] = () => Calibration.OpenMeasured(new WhaleClimbScene()).CompleteEyeTests(convergeSeconds: 3).Wait(2),
        ["SupplyDrop"] = () => Calibration.OpenMeasured(new SupplyDropScene()).Tap("开始").Wait(7.5f),
        // A caught fish leaves random bubbles, which could make these tests fail by chance. So this ends before the guide hand catches one.
        ["RingAndFish"] = () => Calibration.OpenMeasured(new RingAndFishScene()).CompleteEyeTests().Wait(1),
    };

    public static TheoryData<string> Names => [.. Exercises.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Each_eyes_pictures_are_invisible_to_the_other_eye(string name)
    {
        var play = Exercises[name]();
        var pixels = EyePixel.Capture(play);
        var seenByLeft = pixels.Count(pixel => pixel.IsSeenByLeft);
        var seenByRight = pixels.Count(pixel => pixel.IsSeenByRight);
        var seenByWrongEye = pixels.Count(pixel => !pixel.IsSeparate);
        Assert.True(seenByLeft > 1000, $"The left eye sees only {seenByLeft} pixels.");
        Assert.True(seenByRight > 1000, $"The right eye sees only {seenByRight} pixels.");
        Assert.True(seenByWrongEye == 0, $"One eye sees pictures of the other eye at {seenByWrongEye} pixels.");
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void The_pictures_of_the_two_eyes_overlap_on_a_dark_background(string name)
    {
        var play = Exercises[name]();
        var pixels = EyePixel.Capture(play);
        Assert.Contains(pixels, pixel => pixel.IsSeenByLeft && pixel.IsSeenByRight);

        // A picture for one eye can shine through the smooth edge of a bright picture for both eyes, so 1% of the pixels may be bright.
        var pictureSize = pixels.Count(pixel => pixel.IsSeenByLeft) + pixels.Count(pixel => pixel.IsSeenByRight);
        var brightPixels = pixels.Count(pixel => pixel.HasBrightBackground);
        Assert.True(brightPixels < pictureSize / 100f, $"The background is too bright for one eye at {brightPixels} pixels.");
    }

    [Fact]
    public void Each_eye_sees_a_part_of_merged_pictures_that_the_other_eye_misses()
    {
        var play = Play.Open(new PicturePairsScene()).Tap("开始").SkipCalibration();
        // The right arrow switches to manual mode. There, each new pair waits in the middle for a moment. The down arrow shows such a pair.
        play.Tap(Key.Right).Tap(Key.Down);
        var screenshot = play.Screenshot();

        // The middle of the screen, where the pictures are, without the buttons below them.
        var colors =
            from y in Enumerable.Range(0, 900)
            from x in Enumerable.Range(600, 1200)
            select screenshot[x, y];
        var seenByLeftOnly = colors.Count(color => IsBrightBlue(color) && !IsBrightRed(color));
        var seenByRightOnly = colors.Count(color => IsBrightRed(color) && !IsBrightBlue(color));
        Assert.True(seenByLeftOnly > 3000, $"Only {seenByLeftOnly} pixels are seen by the left eye alone.");
        Assert.True(seenByRightOnly > 3000, $"Only {seenByRightOnly} pixels are seen by the right eye alone.");

        // Bright parts of the pictures have a blue of 1 or a red of 0.61, because red is dimmed to look as bright as blue.
        static bool IsBrightBlue(Color color) => color.B > 0.8f;
        static bool IsBrightRed(Color color) => color.R > 0.5f;
    }

    [Fact]
    public void Pictures_are_equally_bright_for_both_eyes()
    {
        const int offset = 300;
        var play = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            var white = Art.Pixels(1, 1, (_, _) => Color.White);
            var canvas = root.AddChild("Front").Add(new Canvas());
            RedBluePair.Add(white, height: 200, canvas.Node).Offset = offset;
        });
        var screenshot = play.Screenshot();
        var centerX = screenshot.Width / 2;
        var centerY = screenshot.Height / 2;
        var blue = screenshot[centerX + offset, centerY];
        var red = screenshot[centerX - offset, centerY];
        Assert.Equal(Contrast.LuminanceOf(blue), Contrast.LuminanceOf(red), tolerance: 0.003f);
    }

    /// <summary>The exercises in which the pictures move apart by exact distances.</summary>
    public static TheoryData<Func<Scene>> ScenesWithSeparation =>
        [() => new PicturePairsScene(), () => new SupplyDropScene(), () => new WhaleClimbScene(), () => new RingAndFishScene()];

    [Theory]
    [MemberData(nameof(ScenesWithSeparation))]
    public void A_parent_can_measure_an_unknown_display_or_skip_this(Func<Scene> open)
    {
        var play = Play.Open(open()).Wait(0.5f);
        Assert.Contains(Calibration.LinkText, play.Texts);
        play.Tap("开始");
        Assert.Contains(Calibration.PageTitle, play.Texts);
        play.SkipCalibration();
        Assert.DoesNotContain(Calibration.PageTitle, play.Texts);
    }

    [Theory]
    [MemberData(nameof(ScenesWithSeparation))]
    public void The_pictures_separate_on_an_unknown_display_as_if_it_were_the_largest(Func<Scene> open)
    {
        // The app expects that no display is larger than a television with this width.
        const float largestWidthMillimetres = 1900;
        const float millimetresPerPixel = largestWidthMillimetres / 1920;
        const float eyeDistanceMillimetres = 50; // If the pictures were further apart, the eyes would have to look outwards.

        var play = Play.Open(open()).Wait(0.5f).Tap("开始").SkipCalibration();
        foreach (var pair in play.World.FindAll<RedBluePair>())
        {
            pair.Offset = -10000; // far more than allowed
            var redX = play.World.Viewport.ScreenPositionOf(pair.Red.Node).X;
            var blueX = play.World.Viewport.ScreenPositionOf(pair.Blue.Node).X;
            var distanceMillimetres = (redX - blueX) * millimetresPerPixel;
            Assert.InRange(distanceMillimetres, 1, eyeDistanceMillimetres + 0.1f);
        }
    }
}
