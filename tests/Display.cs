using System.Collections.Concurrent;

namespace Whale.Tests;

/// <summary>The real window in which tests check pixels. There is one per process, on its own thread.</summary>
static class Display
{
    /// <summary>Work for the window's thread.</summary>
    static readonly BlockingCollection<Action<Window>> Requests = [];

    /// <summary>
    /// Hold this lock while taking several screenshots that are compared. Otherwise, another test could draw in the window between them.
    /// </summary>
    public static readonly Lock WindowLock = new();

    // The thread waits until this constructor has ended, because only then can it use the class.
    static Display() => new Thread(Serve) { IsBackground = true }.Start();

    static void Serve()
    {
        using var window = new Window("Tests", (int)Screen.Size.X, (int)Screen.Size.Y);
        foreach (var request in Requests.GetConsumingEnumerable()) request(window);
    }

    /// <summary>Renders the next frame of a world in a window of this size, and returns a screenshot.</summary>
    public static Screenshot TakeScreenshot(World world, Vector2 size)
    {
        lock (WindowLock)
        {
            return Use(window =>
            {
                window.Resize((int)size.X, (int)size.Y);
                return window.TakeScreenshot(world);
            });
        }
    }

    /// <summary>Runs a function on the window's thread and returns its result.</summary>
    public static T Use<T>(Func<Window, T> use)
    {
        var result = new TaskCompletionSource<T>();
        Requests.Add(window =>
        {
            try
            {
                result.SetResult(use(window));
            }
            catch (Exception error)
            {
                result.SetException(error);
            }
        });
        return result.Task.Result;
    }
}
