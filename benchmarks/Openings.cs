using System.Diagnostics;
using Whale.App;

namespace Whale.Benchmarks;

/// <summary>How long the player waits for a scene, from the tap to the first picture.</summary>
static class Openings
{
    public static Figure Slowest(Window window)
    {
        var world = new World(Scenes.All);
        Open(window, world, Scenes.All[0]);
        var slowest = Scenes.All.Select(scene => (scene.Name, Time: Open(window, world, scene))).MaxBy(opening => opening.Time);
        return new($"Slowest opening ({slowest.Name}), ms", slowest.Time, 300);
    }

    static double Open(Window window, World world, SceneEntry scene)
    {
        var watch = Stopwatch.StartNew();
        world.Load(scene.Name);
        world.Step();
        window.Frame(world);
        return watch.Elapsed.TotalMilliseconds;
    }
}
