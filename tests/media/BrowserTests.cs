using Whale.Media.VideoPlayer;
using Whale.Media.Web;

namespace Whale.Tests.Media;

/// <summary>Tests with a real browser, which opens pages of a <see cref="LocalWebSite"/>.</summary>
public sealed class BrowserTests : IDisposable
{
    /// <summary>All addresses begin with this empty text.</summary>
    const string AnySite = "";

    readonly TemporaryFolder folder = new();
    readonly LocalWebSite site = new();

    /// <summary>A site that the browser may not open.</summary>
    readonly LocalWebSite otherSite = new();

    public void Dispose()
    {
        site.Dispose();
        otherSite.Dispose();
        folder.Dispose();
    }

    /// <summary>Opens a page in a browser that may open only <see cref="site"/>.</summary>
    WatchedBrowser Open(string address) => new(folder.BrowserPath, address, allowedSite: site.Address);

    /// <summary>Opens the site's first page, and waits until it is visible.</summary>
    WatchedBrowser OpenSite()
    {
        var browser = Open(site.Address);
        browser.AwaitRedPage();
        return browser;
    }

    // ---- Staying on the site ----

    [FactWithBrowser]
    public void A_web_page_cant_leave_its_site()
    {
        using var mailProgram = new FakeMailProgram(folder);
        using var browser = OpenSite();
        foreach (var (index, script) in EscapeAttempts().Index())
        {
            browser.View.Run(script);
            // Only a page that still runs scripts can send this request.
            browser.View.Run($"fetch('{site.Address}{index}')");
            browser.Await(() => site.Requests.Contains($"/{index}"));
            Thread.Sleep(300); // Time for the browser to request a forbidden page.
        }

        // The page is still visible, and can be clicked.
        browser.View.Run("document.body.click()");
        browser.AwaitBluePage();
        Assert.Empty(otherSite.Requests);
        Assert.False(mailProgram.WasOpened);
        Assert.False(File.Exists(PathOfDownload));
        Assert.Null(browser.RefusedPage); // Blocked attempts aren't reported, because the allowed page stays open.
    }

    static string PathOfDownload
    {
        get
        {
            var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
            return Path.Combine(home, "Downloads", LocalWebSite.DownloadName);
        }
    }

    /// <summary>Returns scripts that try to open another site, a window, a download or a mail program.</summary>
    string[] EscapeAttempts()
    {
        const string invalidAddress = "http://ads..example.com/"; // Browsers accept it, but .NET doesn't.
        const string mailAddress = "mailto:a@b.example";
        return
        [
            $"open('{otherSite.Address}open')",
            $"Object.assign(document.createElement('a'), {{ target: '_blank', href: '{otherSite.Address}link' }}).click()",
            "alert('!')",
            $"location = '{otherSite.Address}away'",
            $"location = '{site.Address}file'", // a download
            AddFrame(otherSite.Address + "frame"),
            $"location = '{invalidAddress}'",
            AddFrame(invalidAddress),
            $"location = '{mailAddress}'",
            AddFrame(mailAddress),
            // A film in a window of its own would be invisible, so the browser mustn't offer this. If it does, this request fails the test.
            $"if (document.pictureInPictureEnabled || window.documentPictureInPicture) fetch('{otherSite.Address}window')",
            // Some browsers then send screenshots of another size. The page must still be visible at the end.
            "document.documentElement.requestFullscreen()",
        ];

        static string AddFrame(string address) =>
            $"document.body.append(Object.assign(document.createElement('iframe'), {{ src: '{address}' }}))";
    }

    /// <summary>A prefetched page opens without a request that could be blocked.</summary>
    [FactWithBrowser]
    public void A_page_of_another_site_is_refused_even_if_the_browser_has_prefetched_it()
    {
        using var browser = OpenSite();
        var page = otherSite.Address + "soon";
        browser.View.Run($$"""
            const rules = '{"prefetch": [{"urls": ["{{page}}"], "eagerness": "immediate"}]}';
            document.head.append(Object.assign(document.createElement('script'), { type: 'speculationrules', text: rules }))
            """);
        browser.Await(() => otherSite.Requests.Contains("/soon"));
        Thread.Sleep(300); // Time for the browser to receive the page.
        browser.View.Run($"location = '{page}'");
        browser.Await(() => browser.RefusedPage == page);
    }

    [FactWithBrowser]
    public void A_redirect_to_another_site_is_refused()
    {
        using var browser = Open($"{site.Address}redirect?{otherSite.Address}");
        browser.Await(() => browser.RefusedPage == otherSite.Address);
    }

    /// <summary>Browsers accept this address, but .NET can't parse it. So the app can't show which page it has refused.</summary>
    [FactWithBrowser]
    public void A_redirect_to_an_invalid_address_ends_the_browser()
    {
        using var browser = Open($"{site.Address}redirect?http://ads..example.com/");
        browser.Await(() => browser.HasEnded);
    }

    [FactWithBrowser]
    public void A_certificate_warning_cant_be_skipped()
    {
        using var server = new UntrustedServer();
        using var browser = new WatchedBrowser(folder.BrowserPath, server.Address, allowedSite: AnySite);
        browser.Await(() => browser.HasFailed);

        // These two buttons would open the page in spite of the warning.
        browser.View.Run("document.querySelector('#details-button').click()");
        browser.View.Run("document.querySelector('#proceed-link').click()");
        Assert.False(server.AwaitRequest(TimeSpan.FromSeconds(3)));
    }

    // ---- Playing, pausing and closing a page ----

    [FactWithBrowser]
    public void A_muted_film_gets_louder_without_a_jump()
    {
        using var browser = OpenSite();
        browser.View.Run("""
            const film = document.body.appendChild(document.createElement('video'));
            const volumes = [0];
            film.muted = true;
            film.onvolumechange = () => volumes.push(film.muted ? 0 : film.volume);
            """);
        browser.View.Run(PageScripts.PlayAloud);

        float[] volumes = [0];
        browser.Await(() =>
        {
            browser.View.Read<float[]>("volumes", latestVolumes => volumes = latestVolumes);
            return volumes[^1] == 1;
        });
        var largestStep = volumes.Zip(volumes.Skip(1), (previous, next) => next - previous).Max();
        Assert.InRange(largestStep, 0, 0.1f);
    }

    [FactWithBrowser]
    public void Only_films_that_were_playing_resume_when_the_minimised_window_comes_back()
    {
        using var browser = OpenSite();
        browser.View.Run("""
            const films = [1, 2, 3].map(() => document.body.appendChild(document.createElement('video')));
            const [loadingFilm, playingFilm, pausedFilm] = films;
            playingFilm.srcObject = document.createElement('canvas').captureStream();
            pausedFilm.srcObject = document.createElement('canvas').captureStream();
            loadingFilm.play(); // It has no source. While it waits for one, it doesn't count as paused.
            playingFilm.play();
            """);

        browser.View.Run(PageScripts.Pause);
        AwaitPausedFilms("true,true,true");
        browser.View.Run(PageScripts.Resume);
        AwaitPausedFilms("false,false,true");

        // The page reports which films are paused by requesting a page with this name.
        void AwaitPausedFilms(string arePaused)
        {
            browser.View.Run($"fetch('{site.Address}' + films.map(film => film.paused).join(','))");
            browser.Await(() => site.Requests.Contains("/" + arePaused));
        }
    }

    [FactWithBrowser]
    public async Task A_crashed_browser_is_reported()
    {
        using var browser = OpenSite();
        var process = (await browser.View.startingBrowser).Process;
        process.Kill();
        browser.Await(() => browser.HasEnded);
    }

    [FactWithBrowser]
    public void A_closed_browser_leaves_no_files_behind_even_if_its_page_hangs()
    {
        using var browser = OpenSite();
        browser.View.Run("for (;;);");
        browser.View.Dispose();
        browser.Await(() => Directory.GetDirectories(folder.BrowserPath) is []);
    }

    /// <summary>On some systems, the browser's command is a script. The app then knows only the script's process.</summary>
    [FactWithBrowser]
    public void A_closed_browser_exits_even_if_a_script_has_started_it()
    {
        var exitMark = Path.Combine(folder.Path, "exited");
        var script = folder.WriteScript("browser.sh", $"'{Browser.Program}' \"$@\"\ntouch '{exitMark}'");
        using var browser = new WatchedBrowser(folder.BrowserPath, site.Address, allowedSite: site.Address, script);
        browser.AwaitRedPage();
        browser.View.Dispose();
        browser.Await(() => File.Exists(exitMark));
    }

    [FactWithBrowser]
    public void The_files_of_a_crashed_browser_are_deleted_when_the_next_one_opens()
    {
        var remainingFolder = Path.Combine(folder.BrowserPath, Guid.NewGuid().ToString("N"));
        Directory.CreateDirectory(remainingFolder);
        using var browser = OpenSite();
        browser.Await(() => !Directory.Exists(remainingFolder));
    }
}
