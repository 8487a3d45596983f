using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.App;

/// <summary>
/// Plays a scene off-screen with a fixed time step, as fast as it can. It doesn't use the player's data, and it leaves no files behind.
/// </summary>
sealed class Rehearsal : IDisposable
{
    /// <summary>Only one frame out of this many is drawn, because drawing every frame would take too long.</summary>
    const int DrawInterval = 60;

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

    /// <summary>The errors that the scene has logged.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>Plays the scene and returns a screenshot for each of these times, in seconds.</summary>
    public List<Screenshot> Play(Window window, Gestures gestures, params ReadOnlySpan<float> moments)
    {
        var screenshots = new List<Screenshot>();
        window.RunFrame(World);
        var openingTime = World.Time.RealNow;
        while (screenshots.Count < moments.Length)
        {
            var seconds = World.Time.RealNow - openingTime;
            gestures.Play(World, seconds);
            var isTimeForScreenshot = seconds >= moments[screenshots.Count];
            var hasSceneRequestedScreenshot = World.ScreenshotRequests.Count > 0;
            var needsDrawing = hasSceneRequestedScreenshot || World.Time.Frame % DrawInterval == 0;

            // Each of these three calls plays one frame.
            if (isTimeForScreenshot) screenshots.Add(window.TakeScreenshot(World));
            else if (needsDrawing) window.RunFrame(World);
            else World.Step(1.0 / World.UpdateRate);
        }
        World.ShutDown();
        return screenshots;
    }

    public void Dispose()
    {
        // First destroy all components, because some have files open in this folder.
        World.Root.Destroy();
        Directory.Delete(World.Folder, recursive: true);
    }
}
