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
    /// <summary>A colour value below this counts as dark. On a display, 0.3 is only 7% as bright as 1.</summary>
    const float Dark = 0.3f;

    /// <summary>A pixel belongs to a picture if the picture makes it brighter by at least this much.</summary>
    const float MinContrast = 0.3f;

    /// <summary>
    /// Text of the button for families without a travel card. With such a card, a parent would measure the display, by comparing the card
    /// with its picture.
    /// </summary>
    const string NoTravelCard = "没有卡";

    static readonly Dictionary<string, Func<Play>> Exercises = new()
    {
        ["Looming"] = () => Play.Open(new LoomingScene()).Tap("左眼").Tap("开始").Wait(9),
        ["PicturePairs"] = () => Play.Open(new PicturePairsScene()).Tap("开始").Tap(NoTravelCard).Wait(1),
        ["EyeTest"] = () => WhaleClimbTests.StartEyeTest(Play.Open(new WhaleClimbScene())).Tap(NoTravelCard).Wait(2),
        ["WhaleClimb"] = () => WhaleClimbTests.Begin(convergeSeconds: 3, divergeSeconds: 1).Wait(2),
        ["SupplyDrop"] = () => SupplyDropTests.Begin().Wait(7),
        ["RingAndFish"] = () => RingAndFishTests.Begin().Wait(1), // before the guide hand catches a fish, which makes bubbles
    };

    public static TheoryData<string> Names => [.. Exercises.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Each_eyes_pictures_are_invisible_to_the_other_and_have_a_dark_background(string name)
    {
        var play = Exercises[name]();
        play.World.ReportFocus(false); // Pauses the exercise, so that its screenshots can be compared.
        Screenshot all, left, right, background;
        // All tests draw in the same window. Another one must not do so between these screenshots, because they are compared.
        lock (Display.WindowLock)
        {
            play.Screenshot(); // Discards the first screenshot, because it can be less sharp than the next ones.
            all = play.Screenshot();
            left = Capture(play, Eye.Left); // without the pictures for the right eye
            right = Capture(play, Eye.Right);
            background = Capture(play, Eye.Both); // without the pictures for a single eye
        }

        var seenByLeft = 0;
        var seenByRight = 0;
        var seenByBoth = 0;
        var tooBright = 0;
        for (var y = 0; y < all.Height; y++)
        {
            for (var x = 0; x < all.Width; x++)
            {
                var color = all[x, y];
                var behind = background[x, y];
                // Pictures for the left eye change only the blue of the background, and pictures for the right eye only the red.
                var expectedLeft = behind with { B = color.B };
                var expectedRight = behind with { R = color.R };
                var areSeparate = left[x, y] == expectedLeft && right[x, y] == expectedRight;
                Assert.True(areSeparate, $"One eye sees a picture of the other eye at {x}, {y}.");

                var isSeenByLeft = color.B > behind.B + MinContrast;
                var isSeenByRight = color.R > behind.R + MinContrast;
                if (isSeenByLeft) seenByLeft++;
                if (isSeenByRight) seenByRight++;
                if (isSeenByLeft && isSeenByRight) seenByBoth++;

                var isTooBrightForLeft = isSeenByLeft && behind.B >= Dark;
                var isTooBrightForRight = isSeenByRight && behind.R >= Dark;
                if (isTooBrightForLeft || isTooBrightForRight) tooBright++;
            }
        }
        Assert.True(seenByLeft > 1000, $"The left eye sees only {seenByLeft} pixels.");
        Assert.True(seenByRight > 1000, $"The right eye sees only {seenByRight} pixels.");
        Assert.True(seenByBoth > 0, "The pictures of the two eyes don't overlap.");
        // A picture for one eye can shine through the smooth edge of a bright picture for both eyes.
        var maxTooBright = (seenByLeft + seenByRight) / 100f;
        Assert.True(tooBright < maxTooBright, $"The background is too bright for one eye at {tooBright} pixels.");
    }

    /// <summary>
    /// Takes a screenshot that contains the pictures for this eye and those for both eyes. <see cref="Eye.Both"/> leaves only the latter.
    /// </summary>
    static Screenshot Capture(Play play, Eye eye)
    {
        var hiddenPictures = play.World.FindAll<Drawable>()
            .Where(drawable => drawable.Eye != Eye.Both && drawable.Eye != eye)
            .ToList();
        foreach (var picture in hiddenPictures) picture.IsEnabled = false;
        var screenshot = play.Screenshot();
        foreach (var picture in hiddenPictures) picture.IsEnabled = true;
        return screenshot;
    }

    [Fact]
    public void Each_eye_sees_a_part_of_merged_pictures_that_the_other_eye_misses()
    {
        var play = Play.Open(new PicturePairsScene()).Tap("开始").Tap(NoTravelCard);
        // The right arrow switches to manual mode. The down arrow shows the next pair, which waits in the middle for a moment in this mode.
        play.Tap(Key.Right).Tap(Key.Down);

        var screenshot = play.Screenshot();
        // Bright parts of the pictures have a blue of 1 or a red of 0.61, because red is dimmed to look as bright as blue.
        const float brightBlue = 0.8f;
        const float brightRed = 0.5f;
        var seenByLeftOnly = 0;
        var seenByRightOnly = 0;
        // The middle of the screen, where the pictures are, without the buttons below them.
        for (var y = 0; y < 900; y++)
        {
            for (var x = 600; x < 1800; x++)
            {
                var isSeenByLeft = screenshot[x, y].B > brightBlue;
                var isSeenByRight = screenshot[x, y].R > brightRed;
                if (isSeenByLeft && !isSeenByRight) seenByLeftOnly++;
                if (isSeenByRight && !isSeenByLeft) seenByRightOnly++;
            }
        }
        Assert.True(seenByLeftOnly > 3000, $"Only {seenByLeftOnly} pixels are seen by the left eye alone.");
        Assert.True(seenByRightOnly > 3000, $"Only {seenByRightOnly} pixels are seen by the right eye alone.");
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
            RedBluePair.Add(white, 200, canvas.Node).Offset = offset;
        });
        var screenshot = play.Screenshot();
        var centerX = screenshot.Width / 2;
        var centerY = screenshot.Height / 2;
        var blue = screenshot[centerX + offset, centerY];
        var red = screenshot[centerX - offset, centerY];
        Assert.Equal(Luminance(blue), Luminance(red), tolerance: 0.003f);

        // White has a luminance of 1.
        static float Luminance(Color color) =>
            0.2126f * MathF.Pow(color.R, 2.2f) + 0.7152f * MathF.Pow(color.G, 2.2f) + 0.0722f * MathF.Pow(color.B, 2.2f);
    }

    public static TheoryData<Func<Scene>> ScenesWithSeparation =>
        [() => new PicturePairsScene(), () => new SupplyDropScene(), () => new WhaleClimbScene(), () => new RingAndFishScene()];

    [Theory]
    [MemberData(nameof(ScenesWithSeparation))]
    public void The_pictures_separate_on_an_unknown_display_as_if_it_were_the_largest(Func<Scene> open)
    {
        // In millimetres. The app expects that no display is wider than a large television.
        const float eyeDistance = 50;
        const float televisionWidth = 1900;
        const float televisionWidthInPixels = 1920; // Positions on the screen are in pixels as well.
        var play = Play.Open(open()).Wait(0.5f);
        Assert.Contains("屏幕大小不对？请大人按住三秒", play.Texts);
        play.Tap("开始");
        Assert.Contains("屏幕有多大？", play.Texts);
        play.Tap(NoTravelCard);
        Assert.DoesNotContain("屏幕有多大？", play.Texts);

        foreach (var pair in play.World.FindAll<RedBluePair>())
        {
            pair.Offset = -10000; // far more than allowed
            var redX = play.World.Pointer.ScreenPositionOf(pair.Red.Node).X;
            var blueX = play.World.Pointer.ScreenPositionOf(pair.Blue.Node).X;
            var millimetres = (redX - blueX) / televisionWidthInPixels * televisionWidth;
            Assert.InRange(millimetres, 1, eyeDistance + 0.1f);
        }
    }
}
