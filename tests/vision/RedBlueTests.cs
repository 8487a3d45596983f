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

    static readonly Dictionary<string, Func<Play>> Exercises = new()
    {
        ["Looming"] = () => Play.Open(new LoomingScene()).Tap("左眼").Tap("开始").Wait(9),
        ["PicturePairs"] = () => Play.Open(new PicturePairsScene()).Tap("开始").Tap("没有卡").Wait(1),
        ["Measurement"] = () => WhaleClimbTests.Separate(Play.Open(new WhaleClimbScene())).Tap("没有卡").Wait(2),
        ["WhaleClimb"] = () => WhaleClimbTests.Begin(3, 1).Wait(2),
        ["SupplyDrop"] = () => SupplyDropTests.Begin().Wait(7),
        ["RingAndFish"] = () => RingAndFishTests.Begin().Wait(1), // before the guide hand catches a fish, which makes bubbles
    };

    public static TheoryData<string> Names => [.. Exercises.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Each_eyes_pictures_are_invisible_to_the_other_and_have_a_dark_background(string name)
    {
        var play = Exercises[name]();
        play.World.Focus(false); // Pauses the exercise, so that its screenshots can be compared.
        Screenshot all, left, right, ground;
        lock (Display.WindowLock)
        {
            play.Screenshot(); // Discards the first screenshot, because it can be less sharp than the next ones.
            (all, left, right, ground) = (Screenshot(play), Screenshot(play, Eye.Left), Screenshot(play, Eye.Right), Screenshot(play, Eye.Both));
        }

        var (seenByLeft, seenByRight, seenTwice, tooBright) = (0, 0, 0, 0);
        for (var y = 0; y < all.Height; y++)
        {
            for (var x = 0; x < all.Width; x++)
            {
                var (here, beneath) = (all[x, y], ground[x, y]);
                Assert.True(left[x, y] == beneath with { B = here.B } && right[x, y] == beneath with { R = here.R }, $"One eye sees a picture of the other eye at {x}, {y}.");
                var (isLeft, isRight) = (here.B > beneath.B + 0.3f, here.R > beneath.R + 0.3f);
                if (isLeft) seenByLeft++;
                if (isRight) seenByRight++;
                if (isLeft && isRight) seenTwice++;
                if (isLeft && beneath.B >= Dark || isRight && beneath.R >= Dark) tooBright++;
            }
        }
        Assert.True(seenByLeft > 1000 && seenByRight > 1000 && seenTwice > 0, $"Too few pixels are seen: {seenByLeft} by the left eye, {seenByRight} by the right eye, {seenTwice} by both.");
        // A picture for one eye can shine through the smooth edge of a bright picture for both eyes.
        Assert.True(tooBright * 100 < seenByLeft + seenByRight, $"The background is too bright for one eye at {tooBright} pixels.");
    }

    [Fact]
    public void Each_eye_sees_a_part_of_merged_pictures_that_the_other_eye_misses()
    {
        var play = Play.Open(new PicturePairsScene()).Tap("开始").Tap("没有卡");
        play.Tap(Key.Right).Tap(Key.Down);
        var screenshot = play.Screenshot();
        var (leftAlone, rightAlone) = (0, 0);
        for (var y = 0; y < 900; y++)
        {
            for (var x = 600; x < 1800; x++)
            {
                var (left, right) = (screenshot[x, y].B > 0.8f, screenshot[x, y].R > 0.5f);
                if (left && !right) leftAlone++;
                if (right && !left) rightAlone++;
            }
        }
        Assert.True(leftAlone > 3000 && rightAlone > 3000, $"Too few pixels are seen by only one eye: {leftAlone} by the left eye, {rightAlone} by the right eye.");
    }

    [Fact]
    public void Pictures_are_equally_bright_for_both_eyes()
    {
        var screenshot = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            EyePair.Of(Art.Pixels(1, 1, (_, _) => Color.White), 200, root.AddChild("Front").Add(new Canvas()).Node).Offset = 300;
        }).Screenshot();
        Assert.Equal(Light(screenshot[1500, 540]), Light(screenshot[900, 540]), tolerance: 0.003f);

        // Returns the luminance of a colour. White has a luminance of 1.
        static float Light(Color color) => 0.2126f * MathF.Pow(color.R, 2.2f) + 0.7152f * MathF.Pow(color.G, 2.2f) + 0.0722f * MathF.Pow(color.B, 2.2f);
    }

    public static TheoryData<Func<Scene>> Partings =>
        [() => new PicturePairsScene(), () => new SupplyDropScene(), () => new WhaleClimbScene(), () => new RingAndFishScene()];

    [Theory]
    [MemberData(nameof(Partings))]
    public void The_pictures_separate_on_an_unknown_display_as_if_it_were_the_largest(Func<Scene> open)
    {
        const float eyes = 50, television = 1900;
        var play = Play.Open(open()).Wait(0.5f);
        Assert.Contains("屏幕大小不对？请大人按住三秒", play.Texts);
        play.Tap("开始");
        Assert.Contains("屏幕有多大？", play.Texts);
        play.Tap("没有卡");
        Assert.DoesNotContain("屏幕有多大？", play.Texts);
        foreach (var pair in play.World.FindAll<EyePair>())
        {
            pair.Offset = -10000;
            var apart = play.World.Pointer.ScreenPositionOf(pair.Red.Node).X - play.World.Pointer.ScreenPositionOf(pair.Blue.Node).X;
            Assert.InRange(apart / 1920 * television, 1, eyes + 0.1f);
        }
    }

    /// <summary>Returns a screenshot of what one eye sees, or of everything by default.</summary>
    static Screenshot Screenshot(Play play, Eye? eye = null)
    {
        var others = play.World.FindAll<Drawable>().Where(drawable => eye != null && drawable.Eye != Eye.Both && drawable.Eye != eye).ToList();
        foreach (var drawable in others) drawable.IsEnabled = false;
        var screenshot = play.Screenshot();
        foreach (var drawable in others) drawable.IsEnabled = true;
        return screenshot;
    }
}
