using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.App;

/// <summary>
/// A scene that plays by itself, by a steady clock and as fast as it can. It finds nothing of the player's, and leaves nothing.
/// </summary>
sealed class Rehearsal : IDisposable
{
    /// <summary>Drawing takes the most time, so that only some frames are drawn.</summary>
    const int DrawnFrames = 12;

    readonly World world;

    public Rehearsal(IReadOnlyList<ListedScene> scenes, string scene, int seed = 1)
    {
        world = new World(scenes, seed: seed) { Folder = Directory.CreateTempSubdirectory("whale-").FullName };
        world.Clock = new SteadyClock(world.Time);
        world.Log.Written += entry =>
        {
            if (entry.Level == LogLevel.Error) Errors.Add(entry.Text);
        };
        GameShell.Surround(world, scenes);
        world.Load(scene);
    }

    /// <summary>What the scene logged as an error.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>Plays to the end, and returns what is seen there.</summary>
    public Photo Play(Window window, Gestures gestures, float seconds)
    {
        window.Frame(world);
        var opened = world.Time.RealNow;
        for (var now = 0.0; now < seconds; now = world.Time.RealNow - opened)
        {
            gestures.Play(world.Input, now);
            if (world.Time.Frame % DrawnFrames == 0) window.Frame(world);
            else world.Step(1.0 / world.UpdateRate);
        }
        var photo = window.Photograph(world);
        world.Quit();
        return photo;
    }

    public void Dispose() => Directory.Delete(world.Folder, recursive: true);
}
