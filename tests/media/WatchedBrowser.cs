using System.Collections.Concurrent;
using System.Diagnostics;
using Whale.Engine.Storage;
using Whale.Media.Web;

namespace Whale.Tests.Media;

/// <summary>A browser that may open only one site. Records what the browser reports.</summary>
sealed class WatchedBrowser : IDisposable
{
    readonly ConcurrentQueue<string> errors = [];

    /// <param name="folder">Folder for the browser's data.</param>
    /// <param name="page">Address of the first page.</param>
    /// <param name="allowedSite">Beginning of all addresses that may be opened.</param>
    /// <param name="program">Path of the executable. By default, that of the installed browser.</param>
    public WatchedBrowser(string folder, string page, string allowedSite, string? program = null)
    {
        var log = new Log();
        log.Written += entry =>
        {
            if (entry.Level == LogLevel.Error) errors.Enqueue(entry.Text);
        };
        View = new ChromeView(program ?? Browser.Program!, folder, new(page), IsAllowed, log);
        View.Refused.Add(address => RefusedPage = address.AbsoluteUri);
        View.Failed.Add(_ => HasFailed = true);
        View.Ended.Add(() => HasEnded = true);

        bool IsAllowed(Uri address) => address.AbsoluteUri.StartsWith(allowedSite);
    }

    public ChromeView View { get; }

    /// <summary>Address of the last page that was refused, or null.</summary>
    public string? RefusedPage { get; private set; }

    /// <summary>Whether the browser has shown a warning or an error instead of a page.</summary>
    public bool HasFailed { get; private set; }

    public bool HasEnded { get; private set; }

    /// <summary>Colour at the lower right of the page. Null if there is no picture of the page yet.</summary>
    (byte Red, byte Green, byte Blue)? PageColor
    {
        get
        {
            if (View.Picture is not { } picture) return null;
            var pixel = picture.CurrentPixels.Span[^1];
            return ((byte)pixel, (byte)(pixel >> 8), (byte)(pixel >> 16));
        }
    }

    /// <summary>
    /// Waits until a page of a <see cref="LocalWebSite"/> is visible. These pages are red. Until one has loaded, the browser shows a white
    /// page.
    /// </summary>
    public void AwaitRedPage() => Await(() => PageColor is { Red: > 200, Green: < 100, Blue: < 100 });

    /// <summary>Waits until the page has turned blue, because it was clicked.</summary>
    public void AwaitBluePage() => Await(() => PageColor is { Red: < 100, Green: < 100, Blue: > 200 });

    /// <summary>Waits until a condition is true, and updates the view meanwhile.</summary>
    public void Await(Func<bool> condition)
    {
        var clock = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(clock.Elapsed < Play.Patience, "The awaited condition didn't become true in time.");
            if (errors.TryDequeue(out var error)) throw new LoggedError(error);
            View.Advance();
            Thread.Sleep(5);
        }
    }

    public void Dispose() => View.Dispose();
}
