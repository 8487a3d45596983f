using Whale.Dichoptic.FallingFruit;
using Whale.Dichoptic.NumbersInOrder;
using Whale.Dichoptic.SpaceShooter;
using Whale.Dichoptic.SwingingCannon;
using Whale.Runners.TortoiseHare;
using Whale.Tests.Colours;

namespace Whale.Tests.Games;

/// <summary>Tests games that show some objects to only one eye. Compares screenshots pixel by pixel.</summary>
public class OneEyeTests
{
    /// <summary>A colour value below this counts as dark. On a display, 0.3 is only 7% as bright as 1.</summary>
    const float Dark = 0.3f;

    /// <summary>An object for one eye is brighter than its background by at least this much.</summary>
    const float MinContrast = 0.3f;

    /// <summary>Waves in the background can change a colour by up to this value between two screenshots.</summary>
    const float MaxWaveChange = 0.02f;

    /// <summary>To the trained eye, objects differ at least this much from their background. See <see cref="Light.Difference"/>.</summary>
    const float MinObjectDifference = 0.3f;

    /// <summary>The other eye hardly notices a ghost that differs less than this from its background.</summary>
    const float MaxGhostDifference = 0.02f;

    /// <summary>Objects for one eye cover at least this many pixels, so that the test can't pass with an empty screen.</summary>
    const int MinObjectPixels = 3000;

    static readonly Dictionary<string, Func<Scene>> Games = new()
    {
        ["FallingFruit"] = () => new FallingFruitScene(),
        ["NumbersInOrder"] = () => new NumbersInOrderScene(),
        ["SpaceShooter"] = () => new SpaceShooterScene(),
        ["SwingingCannon"] = () => new SwingingCannonScene(),
        ["TortoiseHare"] = () => new TortoiseHareScene(),
    };

    public static TheoryData<string> Names => [.. Games.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void The_other_eye_sees_no_trace_and_the_background_is_dark(string name)
    {
        foreach (var eye in new[] { Eye.Left, Eye.Right })
        {
            var play = StartRound(name, eye);
            var (complete, background) = TakeScreenshots(play, eye);
            AssertOtherEyeSeesNoObject(complete, background, eye);
            var objectPixels = FindObjectPixels(complete, background, eye);
            AssertBackgroundIsDark(objectPixels, eye);
        }
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Cheap_glasses_show_the_objects_only_to_the_trained_eye(string name)
    {
        foreach (var (trainedEye, otherEye) in new[] { (Eye.Left, Eye.Right), (Eye.Right, Eye.Left) })
        {
            var play = StartRound(name, trainedEye);
            var (complete, background) = TakeScreenshots(play, trainedEye);
            var objectPixels = FindObjectPixels(complete, background, trainedEye);
            var objectDifference = MedianDifference(objectPixels, trainedEye);
            var ghostDifference = MedianDifference(objectPixels, otherEye);
            Assert.True(
                objectDifference > MinObjectDifference,
                $"To the {trainedEye} eye, its objects differ from their background by only {objectDifference:F3}.");
            Assert.True(
                ghostDifference < MaxGhostDifference,
                $"The {otherEye} eye sees the ghosts of objects for the other one. They differ from their background by {ghostDifference:F3}.");
        }
    }

    static Play StartRound(string name, Eye trainedEye)
    {
        var play = Play.Open(Games[name]());
        play.Tap(trainedEye == Eye.Left ? "左眼" : "右眼");
        return play.Tap("开始").Wait(3);
    }

    /// <summary>Returns two screenshots of the game: one with all objects, and one without the objects that only this eye sees.</summary>
    static (Screenshot Complete, Screenshot Background) TakeScreenshots(Play play, Eye eye)
    {
        play.World.ReportFocus(false); // Pauses the game, so that its screenshots can be compared.
        // Between the screenshots, no other test may repaint pictures that both tests use.
        lock (Display.WindowLock)
        {
            play.Screenshot(); // Discards the first screenshot, because some images may become sharper in the second.
            var complete = play.Screenshot();
            foreach (var drawable in play.World.FindAll<Drawable>())
            {
                if (drawable.Eye == eye) drawable.IsEnabled = false;
            }
            var background = play.Screenshot();
            return (complete, background);
        }
    }

    static void AssertOtherEyeSeesNoObject(Screenshot complete, Screenshot background, Eye eye)
    {
        for (var y = 0; y < complete.Height; y++)
        {
            for (var x = 0; x < complete.Width; x++)
            {
                var withObjects = HiddenFrom(eye, complete[x, y]);
                var withoutObjects = HiddenFrom(eye, background[x, y]);
                var change = Vector2.Distance(withObjects, withoutObjects);
                Assert.True(change < MaxWaveChange, $"The other eye sees an object at {x}, {y}.");
            }
        }
    }

    /// <summary>Returns the colours of all pixels that belong to objects for this eye, with and without the object.</summary>
    static List<(Color Object, Color Background)> FindObjectPixels(Screenshot complete, Screenshot background, Eye eye)
    {
        var objectPixels = new List<(Color Object, Color Background)>();
        for (var y = 0; y < complete.Height; y++)
        {
            for (var x = 0; x < complete.Width; x++)
            {
                var isObject = SeenBy(eye, complete[x, y]) >= SeenBy(eye, background[x, y]) + MinContrast;
                if (isObject) objectPixels.Add((complete[x, y], background[x, y]));
            }
        }
        Assert.True(objectPixels.Count > MinObjectPixels, $"Objects for the {eye} eye cover only {objectPixels.Count} pixels.");
        return objectPixels;
    }

    static void AssertBackgroundIsDark(List<(Color Object, Color Background)> objectPixels, Eye eye)
    {
        var tooBrightPixels = objectPixels.Count(pixel => SeenBy(eye, pixel.Background) >= Dark);
        // Up to 1 % of the pixels may be too bright, because the pause doesn't stop every animation.
        var tooBrightFraction = (float)tooBrightPixels / objectPixels.Count;
        Assert.True(tooBrightFraction < 0.01f, $"The background is too bright for the {eye} eye at {tooBrightPixels} pixels.");
    }

    /// <summary>Returns how different from their background the objects look to this eye through cheap glasses.</summary>
    static float MedianDifference(List<(Color Object, Color Background)> objectPixels, Eye eye)
    {
        var differences = objectPixels.ConvertAll(pixel => CheapGlasses.Difference(eye, pixel.Object, pixel.Background));
        differences.Sort();
        return differences[differences.Count / 2];
    }

    /// <summary>Returns the colour channel that an eye sees through the red and blue glasses.</summary>
    static float SeenBy(Eye eye, Color color) => eye == Eye.Left ? color.B : color.R;

    /// <summary>Returns the two colour channels that an eye doesn't see through the glasses.</summary>
    static Vector2 HiddenFrom(Eye eye, Color color) => eye == Eye.Left ? new(color.R, color.G) : new(color.G, color.B);
}
