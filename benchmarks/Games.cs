using System.Diagnostics;
using Whale.App;
using Whale.Frame;

namespace Whale.Benchmarks;

/// <summary>Measures the frame time of each game during play.</summary>
static class Games
{
    /// <summary>Frames that aren't measured, because the round has hardly begun.</summary>
    const int SettlingFrames = 150;

    const int MeasuredFrames = 90;
    const int FramesBetweenTaps = 12;
    const double LimitInMilliseconds = 12;

    public static IEnumerable<ListedScene> OnMainScreen => Scenes.All.Where(scene => scene.IsOnMainScreen);

    public static IEnumerable<Measurement> MeasureSlowestThree(Window window) => OnMainScreen
        .Select(scene => Measure(window, scene.Name))
        .OrderByDescending(measurement => measurement.Value)
        .Take(3);

    public static Measurement Measure(Window window, string scene) =>
        new($"Frame time of {scene}, ms", MeasureMedian(window, scene), LimitInMilliseconds);

    /// <summary>Returns the median frame time in milliseconds. The first frames don't count.</summary>
    static double MeasureMedian(Window window, string scene)
    {
        using var app = new TemporaryApp(Scenes.All, scene);
        var world = app.World;
        var dice = new Dice(1);
        // A random tap may hit a button that leaves the game. It should then have no effect.
        world.LeaveGame = () => { };
        var times = new List<double>();
        for (var frame = 0; frame < SettlingFrames + MeasuredFrames; frame++)
        {
            if (frame % FramesBetweenTaps == 0) Tap(world, dice);
            var stopwatch = Stopwatch.StartNew();
            window.RunFrame(world);
            if (frame >= SettlingFrames) times.Add(stopwatch.Elapsed.TotalMilliseconds);
        }
        return Median.Of(times);
    }

    /// <summary>Clicks a random button of the game, such as the one that starts a round.</summary>
    public static void Tap(World world, Dice dice)
    {
        var visibleButtons = world.SceneRoot.GetAllInChildren<Button>().FindAll(button => button.IsRunning);
        if (visibleButtons.Count == 0) return;
        if (dice.Pick(visibleButtons).Node.Get<Box>() is not { } box) return;
        world.Input.MoveMouse(box.LocalToScreen(box.Corner + box.Size / 2));
        world.Input.PressMouse();
        world.Input.ReleaseMouse();
    }
}
