using System.Diagnostics;
using Whale.App;

namespace Whale.Benchmarks;

/// <summary>How long the player waits for a scene, from the tap to the first picture.</summary>
static class Openings
{
    public static Figure Slowest(Window window)
    {
        using var rehearsal = new Rehearsal(Scenes.All, Scenes.All[0].Name);
        window.Frame(rehearsal.World);
        var slowest = Scenes.All.Select(scene => (scene.Name, Time: Open(window, rehearsal.World, scene))).MaxBy(opening => opening.Time);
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
