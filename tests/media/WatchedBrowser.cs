using System.Diagnostics;
using Whale.Engine.Storage;
using Whale.Media.Web;

namespace Whale.Tests.Media;

/// <summary>A browser that may open only one site. Records what the browser reports.</summary>
sealed class WatchedBrowser : IDisposable
{
    /// <param name="folder">Folder for the browser's data.</param>
    /// <param name="page">Address of the first page.</param>
    /// <param name="allowedSite">Beginning of all addresses that may be opened.</param>
    public WatchedBrowser(string folder, string page, string allowedSite, Log log)
    {
        View = new ChromeView(Browser.Program!, folder, new(page), address => address.AbsoluteUri.StartsWith(allowedSite), log);
        View.Finished.Add(_ => HasLoaded = true);
        View.Refused.Add(address => RefusedPage = address.AbsoluteUri);
        View.Ended.Add(() => HasEnded = true);
    }

    public ChromeView View { get; }
    public bool HasLoaded { get; private set; }

    /// <summary>Address of the last page that was refused, or null.</summary>
    public string? RefusedPage { get; private set; }

    public bool HasEnded { get; private set; }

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
