using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.App;

/// <summary>
/// A scene that plays by itself, by a steady clock and as fast as it can. It finds nothing of the player's, and leaves nothing.
/// </summary>
sealed class Rehearsal : IDisposable
{
    /// <summary>Drawing takes by far the most time, so that one frame in a second is drawn.</summary>
    const int DrawnFrames = 60;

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

    /// <summary>Plays to the last of some moments, in seconds, and returns what is seen at each.</summary>
    public List<Photo> Play(Window window, Gestures gestures, params ReadOnlySpan<float> moments)
    {
        var photos = new List<Photo>();
        window.Frame(World);
        var opened = World.Time.RealNow;
        while (photos.Count < moments.Length)
        {
            var now = World.Time.RealNow - opened;
            gestures.Play(World, now);
            if (now >= moments[photos.Count]) photos.Add(window.Photograph(World));
            else if (World.Time.Frame % DrawnFrames == 0 || World.PhotoRequests.Count > 0) window.Frame(World);
            else World.Step(1.0 / World.UpdateRate);
        }
        World.Quit();
        return photos;
    }

    public void Dispose()
    {
        // Whoever has a file open closes it now.
        World.Root.Destroy();
        Directory.Delete(World.Folder, recursive: true);
    }
}
