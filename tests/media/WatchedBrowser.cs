using System.Diagnostics;
using Whale.Engine.Storage;
using Whale.Media.Web;

namespace Whale.Tests.Media;

/// <summary>A browser that may open only one site. Records what the browser reports.</summary>
sealed class WatchedBrowser : IDisposable
{
    const uint White = 0xFFFFFFFF;

    /// <param name="folder">Folder for the browser's data.</param>
    /// <param name="page">Address of the first page.</param>
    /// <param name="allowedSite">Beginning of all addresses that may be opened.</param>
    public WatchedBrowser(string folder, string page, string allowedSite, Log log)
    {
        View = new ChromeView(Browser.Program!, folder, new(page), address => address.AbsoluteUri.StartsWith(allowedSite), log);
        View.Refused.Add(address => RefusedPage = address.AbsoluteUri);
        View.Ended.Add(() => HasEnded = true);
    }

    public ChromeView View { get; }

    /// <summary>Address of the last page that was refused, or null.</summary>
    public string? RefusedPage { get; private set; }

    public bool HasEnded { get; private set; }

    /// <summary>
    /// Colour at the lower right of the page, whose bytes are alpha, blue, green and red. It is white until the page has loaded.
    /// </summary>
    uint PageColor => View.Picture is { } picture ? picture.Frame.Span[^1] : White;

    /// <summary>Waits until a page of a <see cref="LocalWebSite"/> is visible.</summary>
    public void AwaitRedPage() => Await(() => (PageColor & 0xFFFFFF) < 0x800000 && (PageColor & 0xFF00) < 0x8000);

    /// <summary>Waits until the page has turned blue, because it was clicked.</summary>
    public void AwaitBluePage() => Await(() => (PageColor & 0xFFFFFF) > 0xF00000 && (PageColor & 0xFF00) < 0x8000);

    /// <summary>Waits until a condition is true, and updates the view meanwhile.</summary>
    public void Await(Func<bool> condition)
    {
        var clock = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(clock.Elapsed < Play.Patience, "The awaited condition didn't become true in time.");
            View.Advance();
            Thread.Sleep(5);
        }
    }

    public void Dispose() => View.Dispose();
}
