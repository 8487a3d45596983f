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
    const float Pause = 0.25f;

    /// <summary>Number of frames to check for flashes: 2 seconds at 60 fps.</summary>
    const int WatchedFrames = 120;

    /// <summary>
    /// Buttons that lead into a round, in this order. "简单" (easy) is listed twice, because some games first ask for a background and later
    /// for a difficulty.
    /// </summary>
    static readonly string[] StartButtons = ["右眼", "简单", "开始", "开始游戏", "开始训练", "没有卡", "简单", "第 1 关", "1"];

    /// <summary>Duration of a page transition, in seconds.</summary>
    const float PageSeconds = 0.7f;

    static readonly (int Width, int Height)[] Shapes = [(1024, 576), (1280, 576)];

    public const string Fine = "fine";

    public static int Play(string[] names)
    {
        IReadOnlyList<ListedScene> scenes = [.. Scenes.All, .. FaultyScenes.All];
        using var window = new Window("Tests", Shapes[0].Width, Shapes[0].Height);
        foreach (var name in names)
        {
            Console.Error.Write($"{name}: ");
            using var rehearsal = new Rehearsal(scenes, name);
            ComeBack(rehearsal.World, name);
            rehearsal.Play(window, TapAbout(), (Taps + 1) * Pause);
            BeginRound(window, rehearsal);
            var flicker = Watch(window, rehearsal.World);
            var bare = Shapes.Select(shape => Screenshot(window, rehearsal.World, shape)).FirstOrDefault(IsBare);
            Console.Error.WriteLine(rehearsal.Errors is [var error, ..] ? error
                : flicker.Screenshots is not [] ? $"It flashes, as this picture shows: {FlashList.Save(flicker, name)}"
                : bare != null ? $"It shows almost nothing: {Save(bare, name)}" : Fine);
        }
        return 0;
    }

    static void BeginRound(Window window, Rehearsal rehearsal)
    {
        foreach (var button in StartButtons.Where(button => rehearsal.World.FindVisible(button)))
        {
            var gestures = new Gestures();
            gestures.Tap(button, "0");
            rehearsal.Play(window, gestures, PageSeconds);
        }
    }

    static FlashDetector Watch(Window window, World world)
    {
        var flicker = new FlashDetector();
        for (var frame = 0; frame < WatchedFrames; frame++) flicker.See(Screenshot(window, world, ((int)FlashDetector.Window.X, (int)FlashDetector.Window.Y)));
        return flicker;
    }

    static Screenshot Screenshot(Window window, World world, (int Width, int Height) shape)
    {
        window.Resize(shape.Width, shape.Height);
        return window.TakeScreenshot(world);
    }

    /// <summary>Saves a picture that is kept after the tests, and returns its path.</summary>
    static string Save(Screenshot screenshot, string name)
    {
        var file = Path.Combine(AppContext.BaseDirectory, name + ".png");
        screenshot.Save(file);
        return file;
    }

    /// <summary>Reopens a game if a tap has led back to the main screen.</summary>
    static void ComeBack(World world, string game) => world.SceneBuilt += () =>
    {
        var home = Scenes.All[0].Name;
        if (world.SceneName == home && game != home) world.Load(game);
    };

    static Gestures TapAbout()
    {
        var dice = new Dice(1);
        var gestures = new Gestures();
        for (var tap = 1; tap <= Taps; tap++) gestures.Tap($"{dice.Range(0, Shapes[0].Width)},{dice.Range(0, Shapes[0].Height)}", $"{tap * Pause}");
        return gestures;
    }

    /// <summary>
    /// Whether a picture shows almost nothing: a single colour or only a background. The top doesn't count, because every game has its back
    /// button and its clock there.
    /// </summary>
    static bool IsBare(Screenshot screenshot)
    {
        var missing = screenshot.Width * screenshot.Height / 1400;
        for (var y = screenshot.Height / 6; y < screenshot.Height; y++)
            for (var x = 1; x < screenshot.Width; x++)
                if (Difference(screenshot[x, y], screenshot[x - 1, y]) > 0.1f && --missing == 0) return false;
        return true;
    }

    static float Difference(Color a, Color b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B);
}
