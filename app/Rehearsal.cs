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

    public Rehearsal(IReadOnlyList<ListedScene> scenes, string scene, int seed = 1)
    {
        World = new World(scenes, seed: seed) { Folder = Directory.CreateTempSubdirectory("whale-").FullName };
        World.Clock = new SteadyClock(World.Time);
        World.Log.Written += entry =>
        {
            if (entry.Level == LogLevel.Error) Errors.Add(entry.Text);
        };
        GameShell.Surround(World, scenes);
        World.Load(scene);
    }

    public World World { get; }

    /// <summary>What the scene logged as an error.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>Plays to the end, and returns what is seen there.</summary>
    public Photo Play(Window window, Gestures gestures, float seconds)
    {
        window.Frame(World);
        var opened = World.Time.RealNow;
        for (var now = 0.0; now < seconds; now = World.Time.RealNow - opened)
        {
            gestures.Play(World.Input, now);
            if (World.Time.Frame % DrawnFrames == 0) window.Frame(World);
            else World.Step(1.0 / World.UpdateRate);
        }
        var photo = window.Photograph(World);
        World.Quit();
        return photo;
    }

    public void Dispose() => Directory.Delete(World.Folder, recursive: true);
}
