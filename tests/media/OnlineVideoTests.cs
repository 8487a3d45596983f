using System.Diagnostics;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using SkiaSharp;
using Whale.Media.VideoPlayer;
using Whale.Media.Web;

namespace Whale.Tests.Media;

public sealed class OnlineVideoTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("whale");
    readonly Play play;

    /// <summary>The environment variable PATH before <see cref="ReplaceMailProgram"/> changes it.</summary>
    readonly string? originalPath = Environment.GetEnvironmentVariable("PATH");

    /// <summary>The web views that were opened, in order.</summary>
    readonly List<FakeView> views = [];

    public OnlineVideoTests()
    {
        var scene = new SceneEntry(Name: "Player", Game: "Films", () => new VideoPlayerScene());
        var world = new World([scene]) { Folder = folder.FullName };
        world.Load("Player");
        play = new Play(world);
        WebPanel.openWebView = (address, _) =>
        {
            var view = new FakeView(address);
            views.Add(view);
            return view;
        };
    }

    BfOnlinePlayPanel WebPanel => play.Get<BfOnlinePlayPanel>();
    string BrowserFolder => Browser.FolderFor(folder.FullName);

    /// <summary>Closes the page, deletes its folders and restores the mail program.</summary>
    public void Dispose()
    {
        Environment.SetEnvironmentVariable("PATH", originalPath);
        play.World.SceneRoot.Hide(); // The web panel closes its page when it is hidden.
        Delete(BrowserFolder);
        Delete(folder.FullName);
    }

    /// <summary>Deletes a folder. Tries again if the browser is still writing there.</summary>
    static void Delete(string folder)
    {
        const int maxAttempts = 100;
        for (var attempt = 1; Directory.Exists(folder); attempt++)
        {
            try
            {
                Directory.Delete(folder, recursive: true);
            }
            catch (IOException) when (attempt <= maxAttempts)
            {
                Thread.Sleep(50);
            }
        }
    }

    /// <summary>Opens an online series with an episode at each of these addresses. Only the site a.example is allowed.</summary>
    void Open(params string[] addresses)
    {
        var manager = play.Get<BfGameManager>();
        manager.onlineVideos = new(["网站 | a.example"]);
        var episodes = addresses.Select((address, index) => new BfEpisodeData($"第 {index + 1} 集", address));
        manager.ShowOnlinePlayPanel(new("动画片", "小鲸鱼", [.. episodes]), episodeIndex: 0);
        play.Wait(0.2f);
    }

    // ---- The catalogue ----

    // The sound is always turned on. The site's other parameters are added only if the address doesn't have them.
    [Theory]
    [InlineData("https://a.example/1?muted=1", "https://a.example/1?muted=0&autoplay=1&quality=80")]
    [InlineData("//www.a.example/1?autoplay=0", "https://www.a.example/1?autoplay=0&quality=80")]
    // In this embed code, only "SRC" is the address. Two other attributes look like it, and "&" is escaped.
    [InlineData("<iframe data-src=\"https://b.example\" title='a src=x' SRC='https://a.example/1?x=1&amp;y=2'>", "https://a.example/1?x=1&y=2&autoplay=1&quality=80")]
    [InlineData("<iframe src=https://a.example/1 width=1>", "https://a.example/1?autoplay=1&quality=80")]
    [InlineData("https://b.example/1?muted=1", "https://b.example/1?muted=0")]
    [InlineData("http://a.example/1", null)] // no encryption
    [InlineData("https://nota.example/1", null)] // another host with the same ending
    [InlineData("https://a.example@evil.example/1", null)] // "a.example" is a user name here
    [InlineData("<iframe width=1>", null)] // no address
    [InlineData("file:///etc/passwd", null)]
    public void Only_pages_of_listed_sites_are_opened(string embedCode, string? expected)
    {
        var catalogue = new BfOnlineVideoData(["网站 | a.example | autoplay=1 quality=80", "网站 | b.example"]);
        var page = BfOnlineVideoData.ExtractLoadableUrl(embedCode);
        var site = page == null ? null : catalogue.SiteOf(page);
        var openedAddress = site?.AddParametersTo(page!).AbsoluteUri;
        Assert.Equal(expected, openedAddress);
    }

    [Fact]
    public void A_long_embed_code_is_parsed_quickly()
    {
        var embedCode = "<iframe " + new string('a', 50_000);
        var clock = Stopwatch.StartNew();
        Assert.Null(BfOnlineVideoData.ExtractLoadableUrl(embedCode));
        Assert.True(clock.Elapsed.TotalSeconds < 3, $"Parsing the embed code took {clock.Elapsed}.");
    }

    [Fact]
    public void Unreadable_lines_of_the_catalogue_are_reported()
    {
        var catalogue = new BfOnlineVideoData(
        [
            "# 说明",
            "",
            "网站｜a.example", // Wide bars, which parents may type with a Chinese keyboard, are allowed.
            "视频 ｜ 动画片 ｜ 小鲸鱼 ｜ 第 1 集 ｜ https://a.example/1",
            "视频 | 小鲸鱼 | 第 2 集", // without category and address
            "网站 | https://a.example/", // an address instead of a host name
        ]);
        var episode = catalogue.videos.Single().episodes.Single();
        Assert.Equal("https://a.example/1", episode.embedCode);
        Assert.NotNull(catalogue.SiteOf(new("https://a.example/1")));
        Assert.Equal(["第 5 行：视频 | 小鲸鱼 | 第 2 集", "第 6 行：网站 | https://a.example/"], catalogue.unreadableLines);
    }

    [Fact]
    public void The_catalogue_leads_to_an_episode()
    {
        var onlineButton = play.Get<FadesWithoutOnlineFilms>().Node;
        Assert.True(onlineButton.UniformScale < 1); // The button is smaller and paler while the catalogue is empty.
        Assert.Empty(folder.EnumerateFiles("*.txt"));

        // The empty catalogue shows the path of its file, so that the parents can fill it.
        play.Tap("在线视频").Wait(0.5f);
        var file = play.Texts.Single(text => text.StartsWith(folder.FullName));
        File.AppendAllLines(file,
        [
            "网站 | a.example",
            "视频 | 动画片 | 小鲸鱼 | 第 1 集 | https://a.example/1",
            "视频 | 动画片 | 小鲸鱼 | 第 2 集 | https://a.example/2",
        ]);
        play.Tap("返回").Wait(0.5f);
        Assert.Equal(1, onlineButton.UniformScale);

        play.Tap("在线视频").Wait(0.5f).Tap("小鲸鱼").Wait(0.5f).Tap("第 2 集").Wait(0.5f);
        Assert.Contains("第 2 集 (2/2)", play.Texts);
        Assert.Contains("100%", play.Texts); // the opacity of the web page

        // There is no next episode, so only the second tap has an effect.
        play.Tap("下一集").Wait(0.2f).Tap("上一集").Wait(0.2f);
        Assert.Equal(["https://a.example/2", "https://a.example/1"], views.Select(view => view.Address));
        Assert.True(views[0].IsClosed);
        Assert.False(views[1].IsClosed);

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.True(views[1].IsClosed);
        Assert.Contains("第 1 集", play.Texts);
    }

    // ---- Playing an episode ----

    [Fact]
    public void Errors_of_the_page_are_explained_until_it_loads()
    {
        Open("https://a.example/1");
        var view = views.Single();
        view.Responded.Raise(404);
        Assert.Contains("加载失败\n错误码: 404\n页面不存在", play.Texts);
        view.Failed.Raise("net::ERR_INTERNET_DISCONNECTED"); // The app shows its own code for this error.
        Assert.Contains("加载失败\n错误码: -1009\n网络连接超时或无法访问", play.Texts);

        view.Responded.Raise(200);
        play.Wait(4); // The film is started with sound two seconds after the page has loaded.
        Assert.Contains("video.muted = false", view.Scripts[0]);
    }

    [Fact]
    public void A_refused_page_closes_the_previous_one()
    {
        Open("https://a.example/1", "https://b.example/2", "https://a.example/3");
        play.Tap("下一集").Wait(0.2f);
        Assert.Contains("视频列表里没有这个网站：b.example，请爸爸妈妈加上", play.Texts);
        Assert.True(views.Single().IsClosed);

        // The third page redirects to another site.
        play.Tap("下一集").Wait(0.2f);
        var thirdPage = views[1]; // The second page was refused before it got a view.
        thirdPage.Refused.Raise(new("https://c.example/"));
        Assert.True(thirdPage.IsClosed);
        Assert.Contains("视频列表里没有这个网站：c.example，请爸爸妈妈加上", play.Texts);

        play.Tap("刷新").Wait(0.2f);
        Assert.Equal(["https://a.example/1", "https://a.example/3", "https://a.example/3"], views.Select(view => view.Address));
    }

    [Fact]
    public void A_missing_browser_is_reported()
    {
        WebPanel.openWebView = (_, _) => null;
        Open("https://a.example/1");
        Assert.Contains("没有找到浏览器，请先安装 Chromium", play.Texts);
    }

    [Fact]
    public void A_browser_that_doesnt_start_is_reported()
    {
        var program = WriteScript("browser.sh", "sleep 0.5");
        WebPanel.openWebView = (address, isAllowed) => new ChromeView(program, BrowserFolder, address, isAllowed, play.World.Log);
        Open("https://a.example/1");
        play.Await(() => play.Texts.Contains("加载失败，请检查网络后点刷新"));
    }

    [FactWithBrowser]
    public void A_web_page_can_be_tapped_and_scrolled()
    {
        using var site = new LocalWebSite();
        WebPanel.allowsLocalPages = true;
        WebPanel.openWebView = BfOnlinePlayPanel.OpenInChrome;
        Open(site.Address);
        AwaitColor(color => color is { R: > 0.8f, B: < 0.2f } && !play.Texts.Contains("正在加载视频...")); // red
        play.Tap(play.Get<WebScreen>());
        AwaitColor(color => color is { R: < 0.2f, B: > 0.8f }); // blue
        // The page turns cyan when it is scrolled down, and blue when it is scrolled up.
        play.World.Input.TurnWheel(-1);
        AwaitColor(color => color is { G: > 0.8f, B: > 0.8f }); // cyan
        play.World.Input.TurnWheel(1);
        AwaitColor(color => color is { G: < 0.2f, B: > 0.8f }); // blue

        // The training pattern behind the page becomes visible.
        WebPanel.transparencySlider.Value = 0;
        AwaitColor(color => color.B - color.R < 0.5f); // no longer blue

        void AwaitColor(Func<Color, bool> condition) => play.Await(() => condition(play.Screenshot()[900, 300]));
    }

    [FactWithBrowser]
    public void Only_films_that_were_playing_resume_when_the_minimised_window_comes_back()
    {
        using var site = new LocalWebSite();
        using var browser = OpenBrowser(site.Address, site);
        browser.AwaitRedPage();
        browser.View.Run("""
            const films = [1, 2, 3].map(() => document.body.appendChild(document.createElement('video')));
            for (const film of films.slice(1)) film.srcObject = document.createElement('canvas').captureStream();
            films[0].play(); // This film has no source. While it waits for one, it doesn't count as paused.
            films[1].play();
            """);
        // The page reports which films are paused by a request such as "/true,false,true".
        var report = $"fetch('{site.Address}' + films.map(film => film.paused).join(','))";
        browser.View.Run(PageScripts.Pause);
        browser.View.Run(report);
        browser.Await(() => site.Requests.Contains("/true,true,true"));
        browser.View.Run(PageScripts.Resume);
        browser.View.Run(report);
        browser.Await(() => site.Requests.Contains("/false,false,true"));
    }

    // ---- Screenshots of the page ----

    [Fact]
    public async Task A_picture_is_decoded_before_the_browser_may_send_another()
    {
        using var picture = new SKBitmap(Screencast.Width, Screencast.Height);
        var file = picture.Encode(SKEncodedImageFormat.Jpeg, 85).ToArray();
        var screencast = new Screencast();
        uint[]? pixelsAtAcknowledgement = null;
        await screencast.Receive(file, Acknowledge, restart: () => Task.CompletedTask);
        Assert.NotNull(pixelsAtAcknowledgement);

        Task Acknowledge()
        {
            pixelsAtAcknowledgement = screencast.Take();
            return Task.CompletedTask;
        }
    }

    /// <summary>
    /// While three pictures aren't acknowledged, the browser skips all others, and with them perhaps the page's last change. A restart
    /// makes it send the current picture.
    /// </summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(3, 1)]
    public async Task The_browser_sends_the_picture_again_if_it_may_have_skipped_the_last_change(int waitingPictures, int expectedRestarts)
    {
        byte[] damagedPicture = [0]; // The contents don't matter, because damaged pictures are acknowledged, too.
        var screencast = new Screencast();
        var acknowledgement = new TaskCompletionSource();
        var restarts = 0;
        var receiving = Enumerable.Range(0, waitingPictures)
            .Select(_ => screencast.Receive(damagedPicture, () => acknowledgement.Task, Restart))
            .ToArray();
        acknowledgement.SetResult();
        await Task.WhenAll(receiving);
        Assert.Equal(expectedRestarts, restarts);

        Task Restart()
        {
            restarts++;
            return Task.CompletedTask;
        }
    }

    // ---- Safety ----

    [FactWithBrowser]
    public void A_web_page_cant_leave_its_site()
    {
        using var site = new LocalWebSite();
        using var otherSite = new LocalWebSite();
        var sentMail = ReplaceMailProgram();
        using var browser = OpenBrowser(site.Address, site);
        browser.AwaitRedPage();

        const string invalidAddress = "http://ads..example.com/"; // Browsers accept it, but .NET doesn't.
        const string mailAddress = "mailto:a@b.example";
        string[] attempts =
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
            // A film in a window of its own would be invisible, so the browser mustn't offer this at all.
            $"if (document.pictureInPictureEnabled || window.documentPictureInPicture) fetch('{otherSite.Address}window')",
            // Some browsers then send screenshots of another size. The page must still be visible at the end.
            "document.documentElement.requestFullscreen()",
        ];
        foreach (var (index, attempt) in attempts.Index())
        {
            browser.View.Run(attempt);
            // The page still runs scripts.
            browser.View.Run($"fetch('{site.Address}{index}')");
            browser.Await(() => site.Requests.Contains($"/{index}"));
            Thread.Sleep(300); // Time for the browser to request a forbidden page.
        }

        // The page is still visible, and turns blue.
        browser.View.Run("document.body.click()");
        browser.AwaitBluePage();
        Assert.Empty(otherSite.Requests);
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        Assert.False(File.Exists(Path.Combine(home, "Downloads", LocalWebSite.DownloadName)));
        Assert.False(File.Exists(sentMail));
        Assert.Null(browser.RefusedPage); // Blocked attempts aren't reported, because the allowed page stays open.

        static string AddFrame(string address) =>
            $"document.body.append(Object.assign(document.createElement('iframe'), {{ src: '{address}' }}))";
    }

    /// <summary>A prefetched page opens without a request that could be blocked.</summary>
    [FactWithBrowser]
    public void A_page_of_another_site_is_refused_even_if_the_browser_has_prefetched_it()
    {
        using var site = new LocalWebSite();
        using var otherSite = new LocalWebSite();
        using var browser = OpenBrowser(site.Address, site);
        browser.AwaitRedPage();

        var page = otherSite.Address + "soon";
        browser.View.Run($$"""
            const rules = '{"prefetch": [{"urls": ["{{page}}"], "eagerness": "immediate"}]}';
            document.head.append(Object.assign(document.createElement('script'), { type: 'speculationrules', text: rules }))
            """);
        browser.Await(() => otherSite.Requests.Contains("/soon"));
        Thread.Sleep(300);
        browser.View.Run($"location = '{page}'");
        browser.Await(() => browser.RefusedPage == page);
    }

    [FactWithBrowser]
    public void A_redirect_to_another_site_is_refused()
    {
        using var site = new LocalWebSite();
        using var otherSite = new LocalWebSite();
        using (var browser = OpenBrowser($"{site.Address}redirect?{otherSite.Address}", site))
        {
            browser.Await(() => browser.RefusedPage == otherSite.Address);
        }

        // .NET can't parse this address, so it can't be reported.
        using (var browser = OpenBrowser($"{site.Address}redirect?http://ads..example.com/", site))
        {
            browser.Await(() => browser.HasEnded);
        }
    }

    [FactWithBrowser]
    public async Task A_crashed_browser_is_reported()
    {
        using var site = new LocalWebSite();
        using var browser = OpenBrowser(site.Address, site);
        browser.AwaitRedPage();
        var process = (await browser.View.startingBrowser).Process;
        process.Kill();
        browser.Await(() => browser.HasEnded);
    }

    [FactWithBrowser]
    public void A_closed_browser_leaves_no_files_behind_even_if_its_page_hangs()
    {
        // An earlier browser has crashed and left its folder behind.
        Directory.CreateDirectory(Path.Combine(BrowserFolder, "crashed"));
        using var site = new LocalWebSite();
        using var browser = OpenBrowser(site.Address, site);
        browser.AwaitRedPage();
        browser.View.Run("for (;;);");
        browser.View.Dispose();
        browser.Await(() => Directory.GetDirectories(BrowserFolder) is []);
    }

    [FactWithBrowser]
    public void A_certificate_warning_cant_be_skipped()
    {
        using var key = RSA.Create();
        using var certificate = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1)
            .CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var receivingRequest = Task.Run(() => ReceiveRequest(server, certificate));

        var port = ((IPEndPoint)server.LocalEndpoint).Port;
        using var view = new ChromeView(Browser.Program!, BrowserFolder, new($"https://localhost:{port}/"), _ => true, play.World.Log);
        var hasWarned = false;
        view.Failed.Add(_ => hasWarned = true);
        play.Await(() =>
        {
            view.Advance();
            return hasWarned;
        });
        view.Run("document.querySelector('#details-button').click()");
        view.Run("document.querySelector('#proceed-link').click()");
        var hasSentRequest = receivingRequest.Wait(3000);
        Assert.False(hasSentRequest);
    }

    /// <summary>
    /// Returns when the browser has sent a request. It connects a few times, but sends a request only if the certificate is accepted.
    /// </summary>
    static async Task ReceiveRequest(TcpListener server, X509Certificate2 certificate)
    {
        while (true)
        {
            using var client = await server.AcceptTcpClientAsync();
            using var connection = new SslStream(client.GetStream());
            try
            {
                await connection.AuthenticateAsServerAsync(certificate);
                var receivedBytes = await connection.ReadAsync(new byte[1]);
                if (receivedBytes == 1) return;
            }
            catch (Exception error) when (error is IOException or AuthenticationException)
            {
                // The browser has rejected the certificate.
            }
        }
    }

    // ---- Helpers ----

    /// <summary>Opens a page in a real browser that may open only this site.</summary>
    WatchedBrowser OpenBrowser(string page, LocalWebSite allowedSite) => new(BrowserFolder, page, allowedSite.Address, play.World.Log);

    /// <summary>Replaces the mail program with a script that only creates an empty file. Returns the path of this file.</summary>
    string ReplaceMailProgram()
    {
        var sentMail = Path.Combine(folder.FullName, "mail");
        WriteScript("xdg-email", $"touch '{sentMail}'");
        WriteScript("xdg-open", $"touch '{sentMail}'");
        Environment.SetEnvironmentVariable("PATH", folder.FullName + Path.PathSeparator + originalPath);
        return sentMail;
    }

    /// <summary>Writes a shell script that runs this command, and returns its path.</summary>
    string WriteScript(string name, string command)
    {
        var program = Path.Combine(folder.FullName, name);
        File.WriteAllText(program, $"#!/bin/sh\n{command}\n");
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        return program;
    }

    /// <summary>A web view without a browser, which records the scripts that it should run.</summary>
    sealed class FakeView(Uri address) : IWebView
    {
        public string Address => address.AbsoluteUri;
        public List<string> Scripts { get; } = [];
        public bool IsClosed { get; private set; }
        public LiveArt? Picture => null;
        public Signal<int> Responded { get; } = new();
        public Signal<Uri> Refused { get; } = new();
        public Signal<string> Failed { get; } = new();
        public Signal Ended { get; } = new();

        public void Run(string script) => Scripts.Add(script);
        public void Dispose() => IsClosed = true;
        public void MovePointer(Vector2 fraction) { }
        public void Press() { }
        public void Release() { }
        public void Scroll(float notches) { }
        public void Advance() { }
    }
}
