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

    static Display() => new Thread(HandleRequests) { IsBackground = true }.Start();

    /// <summary>Opens the window. Then handles each request as soon as a test makes it, until the process ends.</summary>
    static void HandleRequests()
    {
        using var window = new Window("Tests", (int)Screen.Size.X, (int)Screen.Size.Y) { HasCrossfade = false };
        foreach (var request in Requests.GetConsumingEnumerable()) request(window);
    }

    /// <summary>Renders the next frame of a world in a window of this size, and returns a screenshot.</summary>
    public static Screenshot TakeScreenshot(World world, Vector2 size)
    {
        return Use(window =>
        {
            window.Resize((int)size.X, (int)size.Y);
            return window.TakeScreenshot(world);
        });
    }

    /// <summary>Runs a test in which closed pages fade out, and flashes are hidden. Meanwhile, no other test can use the window.</summary>
    public static void WithCrossfade(Action test)
    {
        lock (WindowLock)
        {
            Use(window => window.HasCrossfade = true);
            try
            {
                test();
            }
            finally
            {
                Use(window => window.HasCrossfade = false);
            }
        }
    }

    /// <summary>Runs a function on the window's thread. Waits for its result and returns it, or throws its exception.</summary>
    public static T Use<T>(Func<Window, T> function)
    {
        var result = new TaskCompletionSource<T>();
        lock (WindowLock)
        {
            Requests.Add(window =>
            {
                try
                {
                    result.SetResult(function(window));
                }
                catch (Exception error)
                {
                    result.SetException(error);
                }
            });
            return result.Task.Result;
        }
    }
}
