using System.Diagnostics;
using Whale.App;

namespace Whale.Benchmarks;

/// <summary>Measures how long a scene takes to open, from the player's tap to the first frame.</summary>
static class Openings
{
    /// <summary>Opens scenes one after another, and returns the time of the slowest.</summary>
    public static Measurement MeasureSlowest(Window window, IEnumerable<string> scenes)
    {
        var mainScene = Scenes.All[0].Name;
        using var app = new TemporaryApp(Scenes.All, mainScene);
        window.RunFrame(app.World);
        var openings = scenes.Select(scene => (Name: scene, Time: Open(window, app.World, scene))).ToArray();
        var slowest = openings.MaxBy(opening => opening.Time);
        return new($"Slowest scene to open ({slowest.Name}), ms", slowest.Time, Limit: 400);
    }

    static double Open(Window window, World world, string scene)
    {
        var watch = Stopwatch.StartNew();
        world.Load(scene);
        // The scene opens at the end of this frame, and is first drawn in the next one.
        world.Step();
        window.RunFrame(world);
        return watch.Elapsed.TotalMilliseconds;
    }
}
