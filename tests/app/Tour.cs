using Whale.App;
using Whale.Frame;
using Whale.Tests.Flashes;

namespace Whale.Tests.App;

/// <summary>
/// Plays scenes one after another and prints a line for each. Taps at random as a child would, looks for flashes at the beginning of a
/// round, and checks in two window sizes that the scene isn't empty.
/// </summary>
static class Tour
{
    const int Taps = 20;
    const float SecondsBetweenTaps = 0.25f;

    /// <summary>Number of frames to check for flashes: 2 seconds at 60 fps.</summary>
    const int WatchedFrames = 120;

    /// <summary>
    /// Buttons that lead into a round, in this order. "没有卡" (no card) skips the page on which the player measures the screen with a travel
    /// card. "简单" (easy) is listed twice, because some games first ask for a background and later for a difficulty.
    /// </summary>
    static readonly string[] StartButtons = ["右眼", "简单", "开始", "开始游戏", "开始训练", "没有卡", "简单", "第 1 关", "1"];

    /// <summary>Duration of a page transition, in seconds.</summary>
    const float PageSeconds = 0.7f;

    static readonly (int Width, int Height)[] WindowSizes = [(1024, 576), (1280, 576)];

    /// <summary>The result that is printed for a scene without a fault.</summary>
    public const string Fine = "fine";

    /// <summary>
    /// Plays these scenes, and prints a line for each to the standard error stream. Returns the exit code 0 even if a scene has a fault,
    /// because the tests look for faults in the lines.
    /// </summary>
    public static int Play(string[] sceneNames)
    {
        // The faulty scenes test the tour itself.
        IReadOnlyList<ListedScene> scenes = [.. Scenes.All, .. FaultyScenes.All];
        using var window = new Window("Tests", WindowSizes[0].Width, WindowSizes[0].Height);
        foreach (var name in sceneNames)
        {
            Console.Error.Write($"{name}: ");
            Console.Error.WriteLine(FindFault(window, scenes, name) ?? Fine);
        }
        return 0;
    }

    /// <summary>Plays a scene and describes its first fault. Returns null if it has none.</summary>
    static string? FindFault(Window window, IReadOnlyList<ListedScene> scenes, string name)
    {
        using var app = new TemporaryApp(scenes, name);
        ReopenWheneverLeft(app.World, name);
        const float secondsOfTaps = (Taps + 1) * SecondsBetweenTaps; // ends a moment after the last tap
        app.Play(window, RandomTaps(), secondsOfTaps);
        BeginRound(window, app);
        var flashes = WatchForFlashes(window, app.World);
        var emptyScreenshot = FindEmptyScreenshot(window, app.World);

        if (app.Errors is [var error, ..]) return error;
        if (flashes.HasDangerousFlash) return $"It flashes, as this picture shows: {FlashList.Save(flashes, name)}";
        if (emptyScreenshot != null) return $"It shows almost nothing: {Save(emptyScreenshot, name)}";
        return null;
    }

    /// <summary>From now on, reopens a game whenever a tap has led back to the main screen.</summary>
    static void ReopenWheneverLeft(World world, string game)
    {
        var mainScreen = Scenes.All[0].Name;
        if (game == mainScreen) return;
        world.SceneBuilt += () =>
        {
            if (world.SceneName == mainScreen) world.Load(game);
        };
    }

    static Gestures RandomTaps()
    {
        var dice = new Dice(1);
        var gestures = new Gestures();
        for (var tap = 1; tap <= Taps; tap++)
        {
            var x = dice.Range(0, WindowSizes[0].Width);
            var y = dice.Range(0, WindowSizes[0].Height);
            // The position and the time are texts, as on the command line.
            gestures.Tap($"{x},{y}", $"{tap * SecondsBetweenTaps}");
        }
        return gestures;
    }

    static void BeginRound(Window window, TemporaryApp app)
    {
        foreach (var button in StartButtons)
        {
            if (!app.World.FindByNameOrText(button)) continue;
            var gestures = new Gestures();
            gestures.Tap(button, when: "0");
            app.Play(window, gestures, seconds: PageSeconds);
        }
    }

    static FlashDetector WatchForFlashes(Window window, World world)
    {
        var size = ((int)FlashDetector.WindowSize.X, (int)FlashDetector.WindowSize.Y);
        var detector = new FlashDetector();
        for (var frame = 0; frame < WatchedFrames; frame++)
        {
            var screenshot = TakeScreenshot(window, world, size);
            detector.See(screenshot);
        }
        return detector;
    }

    /// <summary>Takes a screenshot in each window size. Returns the first one that shows almost nothing, or null.</summary>
    static Screenshot? FindEmptyScreenshot(Window window, World world)
    {
        foreach (var size in WindowSizes)
        {
            var screenshot = TakeScreenshot(window, world, size);
            if (IsAlmostEmpty(screenshot)) return screenshot;
        }
        return null;
    }

    /// <summary>Plays the next frame in a window of this size, and returns a screenshot of it.</summary>
    static Screenshot TakeScreenshot(Window window, World world, (int Width, int Height) size)
    {
        window.Resize(size.Width, size.Height);
        return window.TakeScreenshot(world);
    }

    /// <summary>Whether a picture shows almost nothing: a single colour or only a background.</summary>
    static bool IsAlmostEmpty(Screenshot screenshot)
    {
        // An edge pixel differs clearly from its left neighbour. A picture with fewer of them than this counts as almost empty.
        var minEdgePixels = screenshot.Width * screenshot.Height / 1400;
        var edgePixels = 0;
        var firstRow = screenshot.Height / 6; // below the back button and the clock, which every game has
        for (var y = firstRow; y < screenshot.Height; y++)
        {
            for (var x = 1; x < screenshot.Width; x++)
            {
                var isEdge = Difference(screenshot[x, y], screenshot[x - 1, y]) > 0.1f;
                if (isEdge) edgePixels++;
                if (edgePixels == minEdgePixels) return false;
            }
        }
        return true;
    }

    static float Difference(Color a, Color b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B);

    /// <summary>Saves a picture that is kept after the tests, and returns its path.</summary>
    static string Save(Screenshot screenshot, string name)
    {
        var file = Path.Combine(AppContext.BaseDirectory, name + ".png");
        screenshot.Save(file);
        return file;
    }
}
