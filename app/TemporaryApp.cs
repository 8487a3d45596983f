using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.App;

/// <summary>
/// The app with new, empty data, which is deleted afterwards. Plays a scene off-screen with a fixed time step, as fast as it can.
/// </summary>
sealed class TemporaryApp : IDisposable
{
    /// <summary>Only one frame out of this many is drawn, because drawing every frame would take too long.</summary>
    const int DrawInterval = 60;

    public TemporaryApp(IReadOnlyList<ListedScene> scenes, string scene, int seed = 1)
    {
        World = new World(scenes, seed: seed) { Folder = Directory.CreateTempSubdirectory("whale-").FullName };
        World.Clock = new SteadyClock(World.Time);
        World.Log.Written += entry =>
        {
            if (entry.Level == LogLevel.Error) Errors.Add(entry.Text);
        };
        GameShell.AddToGames(World, scenes);
        World.Load(scene);
    }

    public World World { get; }

    /// <summary>The errors that the scene has logged.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>Plays the scene for this many seconds. The screenshot at the end isn't needed.</summary>
    public void Play(Window window, Gestures gestures, float seconds) => TakeScreenshots(window, gestures, [seconds]);

    /// <summary>Plays the scene and returns a screenshot for each of these times, in seconds.</summary>
    /// <param name="objectName">Name or text of the only object to show. If it is null, the screenshots show the whole scene.</param>
    public List<Screenshot> TakeScreenshots(Window window, Gestures gestures, ReadOnlySpan<float> moments, string? objectName = null)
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
            if (isTimeForScreenshot) screenshots.Add(TakeScreenshot(window, objectName));
            else if (needsDrawing) window.RunFrame(World);
            else World.Step(1.0 / World.UpdateRate);
        }
        // Tells the components that the app is closing, so that errors in their OnQuit are found too. Doesn't end the world.
        World.ShutDown();
        return screenshots;
    }

    Screenshot TakeScreenshot(Window window, string? objectName)
    {
        if (objectName == null) return window.TakeScreenshot(World);
        var subject = Gestures.FindNode(World, objectName);
        return window.TakePictureOf(subject) ?? throw new UsageException($"\"{objectName}\" has no visible picture.");
    }

    public void Dispose()
    {
        // First destroy all components, because some have files open in this folder.
        World.Root.Destroy();
        Directory.Delete(World.Folder, recursive: true);
    }
}
