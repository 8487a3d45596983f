using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using SkiaSharp;
using Whale.Media.VideoPlayer;
using Whale.Media.Web;

namespace Whale.Tests.Media;

public sealed class OnlineVideoTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("whale");
    readonly Play play;

    /// <summary>The web views that were opened, in order.</summary>
    readonly List<NoView> views = [];

    public OnlineVideoTests()
    {
        var world = new World([new("Test", "Test", () => new VideoPlayerScene())]) { Folder = folder.FullName };
        world.Load("Test");
        play = new Play(world);
        play.World.Find<BfOnlinePlayPanel>(hidden: true)!.openWebView = (address, _) =>
        {
            views.Add(new NoView(address));
            return views[^1];
        };
    }

    /// <summary>Closes the page and deletes its folders. Tries again if the browser is still writing there.</summary>
    public void Dispose()
    {
        play.World.SceneRoot.Hide();
        foreach (var path in (string[])[Browser.FolderFor(folder.FullName), folder.FullName])
            for (var patience = 100; Directory.Exists(path); patience--)
                try
                {
                    Directory.Delete(path, recursive: true);
                }
                catch (IOException) when (patience > 0)
                {
                    Thread.Sleep(50);
                }
    }

    [Theory]
    [InlineData("https://a.example/1?muted=1", "https://a.example/1?muted=0&autoplay=1&quality=80")]
    [InlineData("//www.a.example/1?autoplay=0", "https://www.a.example/1?autoplay=0&quality=80")]
    [InlineData("<iframe data-src=\"https://b.example\" title='a src=x' SRC='https://a.example/1?x=1&amp;y=2'>", "https://a.example/1?x=1&y=2&autoplay=1&quality=80")]
    [InlineData("<iframe src=https://a.example/1 width=1>", "https://a.example/1?autoplay=1&quality=80")]
    [InlineData("https://b.example/1?muted=1", "https://b.example/1?muted=0")]
    [InlineData("http://a.example/1", null)]
    [InlineData("https://nota.example/1", null)]
    [InlineData("https://a.example@evil.example/1", null)]
    [InlineData("<iframe width=1>", null)]
    [InlineData("file:///etc/passwd", null)]
    public void Only_pages_of_listed_sites_are_opened(string embedCode, string? address)
    {
        var catalogue = new BfOnlineVideoData(["网站 | a.example | autoplay=1 quality=80", "网站 | b.example"]);
        var page = BfOnlineVideoData.ExtractLoadableUrl(embedCode);
        Assert.Equal(address, page == null ? null : catalogue.SiteOf(page)?.Enhance(page).AbsoluteUri);
    }

    [Fact]
    public void A_long_embed_code_is_parsed_quickly()
    {
        var clock = Stopwatch.StartNew();
        Assert.Null(BfOnlineVideoData.ExtractLoadableUrl("<iframe " + new string('a', 50_000)));
        Assert.True(clock.Elapsed.TotalSeconds < 3, $"Parsing the embed code took {clock.Elapsed}.");
    }

    [Fact]
    public void The_catalogue_leads_to_an_episode()
    {
        var stand = play.Get<WebStand>().Node;
        Assert.True(stand.UniformScale < 1);
        Assert.Empty(folder.EnumerateFiles("*.txt"));
        play.Tap("在线视频").Wait(0.5f);
        var file = play.Texts.Single(text => text.StartsWith(folder.FullName));
        File.AppendAllLines(file, ["网站 | a.example", "视频 | 动画片 | 小鲸鱼 | 第 1 集 | https://a.example/1", "视频 | 动画片 | 小鲸鱼 | 第 2 集 | https://a.example/2"]);
        play.Tap("返回").Wait(0.5f);
        Assert.Equal(1, stand.UniformScale);
        play.Tap("在线视频").Wait(0.5f);

        play.Tap("小鲸鱼").Wait(0.5f).Tap("第 2 集").Wait(0.5f);
        Assert.Contains("第 2 集 (2/2)", play.Texts);
        Assert.Contains("100%", play.Texts);
        play.Tap("下一集").Wait(0.2f).Tap("上一集").Wait(0.2f);
        Assert.Equal([("https://a.example/2", true), ("https://a.example/1", false)], views.Select(view => (view.Address, view.IsClosed)));

        var view = views[^1];
        view.Finished.Raise(404);
        play.Frames(1);
        Assert.Contains("加载失败\n错误码: 404\n页面不存在", play.Texts);
        view.Failed.Raise("net::ERR_INTERNET_DISCONNECTED");
        Assert.Contains("加载失败\n错误码: -1009\n网络连接超时或无法访问", play.Texts);
        view.Finished.Raise(200);
        play.Wait(4);
        Assert.Contains("video.muted = false", view.Scripts[0]);

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.True(view.IsClosed);
        Assert.Contains("第 1 集", play.Texts);
    }

    [Fact]
    public void Unreadable_lines_of_the_catalogue_are_reported()
    {
        var catalogue = new BfOnlineVideoData(["# 说明", "", "网站｜a.example", "视频 ｜ 动画片 ｜ 小鲸鱼 ｜ 第 1 集 ｜ https://a.example/1", "视频 | 小鲸鱼 | 第 2 集", "网站 | https://a.example/"]);
        Assert.Equal("https://a.example/1", catalogue.videos.Single().episodes.Single().embedCode);
        Assert.True(catalogue.SiteOf(new("https://a.example/1")) != null);
        Assert.Equal(["第 5 行：视频 | 小鲸鱼 | 第 2 集", "第 6 行：网站 | https://a.example/"], catalogue.unreadLines);
    }

    [Fact]
    public void A_refused_page_closes_the_previous_one()
    {
        Open("https://a.example/1", "https://b.example/2", "https://a.example/3");
        play.Tap("下一集").Wait(0.2f);
        Assert.Contains("视频列表里没有这个网站：b.example，请爸爸妈妈加上", play.Texts);
        Assert.True(views.Single().IsClosed);

        play.Tap("下一集").Wait(0.2f);
        views[1].Refused.Raise(new("https://c.example/"));
        Assert.True(views[1].IsClosed);
        play.Frames(1);
        Assert.Contains("视频列表里没有这个网站：c.example，请爸爸妈妈加上", play.Texts);
        play.Tap("刷新").Wait(0.2f);
        Assert.Equal(["https://a.example/1", "https://a.example/3", "https://a.example/3"], views.Select(view => view.Address));
    }

    [Fact]
    public void A_missing_browser_is_reported()
    {
        play.World.Find<BfOnlinePlayPanel>(hidden: true)!.openWebView = (_, _) => null;
        Open("https://a.example/1");
        Assert.Contains("没有找到浏览器，请先安装 Chromium", play.Texts);
        Assert.DoesNotContain("在外面打开", play.Texts);
    }

    [Fact]
    public void A_browser_that_doesnt_start_is_reported()
    {
        var program = Script("browser.sh", "sleep 0.5");
        play.World.Find<BfOnlinePlayPanel>(hidden: true)!.openWebView = (address, isAllowed) => new ChromeView(program, Browser.FolderFor(folder.FullName), address, isAllowed, play.World.Log);
        Open("https://a.example/1");
        play.Await(() => play.Texts.Contains("加载失败，请检查网络后点刷新"));
    }

    [FactWithBrowser]
    public async Task A_web_page_can_be_tapped_and_scrolled()
    {
        var (server, address) = Listen();
        var serving = Serve(server, new());

        var panel = play.World.Find<BfOnlinePlayPanel>(hidden: true)!;
        (panel.opensOwnPages, panel.openWebView) = (true, new BfOnlinePlayPanel().openWebView);
        Open(address);
        Until(color => color is { R: > 0.8f, B: < 0.2f } && !play.Texts.Contains("正在加载视频..."));
        play.Tap(play.Get<WebScreen>());
        Until(color => color is { R: < 0.2f, B: > 0.8f });
        play.World.Input.TurnWheel(-1);
        Until(color => color is { G: > 0.8f, B: > 0.8f });
        play.World.Input.TurnWheel(1);
        Until(color => color is { G: < 0.2f, B: > 0.8f });

        play.Get<BfOnlinePlayPanel>().transparencySlider!.Value = 0;
        Until(color => color.B - color.R < 0.5f);

        server.Stop();
        await serving;

        void Until(Func<Color, bool> condition) => play.Await(() => condition(play.Screenshot()[900, 300]));
    }

    [Fact]
    public async Task A_picture_is_decoded_before_the_browser_may_send_another()
    {
        using var picture = new SKBitmap(Screencast.Width, Screencast.Height);
        var pictures = new Screencast();
        uint[]? seen = null;
        await pictures.Receive(picture.Encode(SKEncodedImageFormat.Jpeg, 85).ToArray(), Acknowledge, restart: () => Task.CompletedTask);
        Assert.NotNull(seen);

        Task Acknowledge()
        {
            seen = pictures.Take();
            return Task.CompletedTask;
        }
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public async Task The_browser_sends_the_picture_again_if_it_may_have_skipped_the_last_change(int unanswered, bool isSentAgain)
    {
        var pictures = new Screencast();
        var answer = new TaskCompletionSource();
        var restarts = 0;
        var received = Enumerable.Range(0, unanswered).Select(_ => pictures.Receive([0], () => answer.Task, Restart)).ToArray();
        answer.SetResult();
        await Task.WhenAll(received);
        Assert.Equal(isSentAgain ? 1 : 0, restarts);

        Task Restart()
        {
            restarts++;
            return Task.CompletedTask;
        }
    }

    [FactWithBrowser]
    public async Task A_web_page_cant_leave_its_site()
    {
        var (site, address) = Listen();
        var (other, far) = Listen();
        var (asked, strays) = (new ConcurrentQueue<string>(), new ConcurrentQueue<string>());
        var serving = Task.WhenAll(Serve(site, asked), Serve(other, strays));
        var letter = StandInForTheMailProgram();
        var leftBehind = Directory.CreateDirectory(Path.Combine(Browser.FolderFor(folder.FullName), "crashed"));
        var pages = new List<ChromeView>();
        var (finished, refused, ended) = (0, "", false);
        var view = Show(address);

        Until(() => finished == 1);
        string[] steps =
        [
            $"open('{far}open')", $"Object.assign(document.createElement('a'), {{ target: '_blank', href: '{far}link' }}).click()", "alert('!')", $"location = '{far}away'", $"location = '{address}file'",
            $"document.body.append(Object.assign(document.createElement('iframe'), {{ src: '{far}frame' }}))",
            "location = 'http://ads..example.com/'", "document.body.append(Object.assign(document.createElement('iframe'), { src: 'http://ads..example.com/' }))",
            "location = 'mailto:a@b.example'", "document.body.append(Object.assign(document.createElement('iframe'), { src: 'mailto:a@b.example' }))",
            $"if (document.pictureInPictureEnabled || window.documentPictureInPicture) fetch('{far}window')", "document.documentElement.requestFullscreen()",
        ];
        foreach (var (number, step) in steps.Index())
        {
            view.Run(step);
            view.Run($"fetch('{address}{number}')");
            Until(() => asked.Contains($"/{number}"));
            Thread.Sleep(300);
        }
        view.Run("document.body.click()");
        Until(() => view.Picture is { } picture && (picture.Frame.Span[^1] & 0xFFFFFF) > 0xF00000);
        Assert.Empty(strays);
        Assert.False(File.Exists(Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), "Downloads", "stray.bin")));
        Assert.False(File.Exists(letter));
        Assert.Equal("", refused);

        // The app must also refuse a page that the browser has already prefetched.
        view.Run($$"""
            document.head.append(Object.assign(document.createElement('script'), { type: 'speculationrules', text: '{"prefetch":[{"urls":["{{far}}soon"],"eagerness":"immediate"}]}' }))
            """);
        Until(() => strays.Contains("/soon"));
        Thread.Sleep(300);
        view.Run($"location = '{far}soon'");
        Until(() => refused == far + "soon");

        refused = "";
        Show(address + "redirect?" + far);
        Until(() => refused == far);
        Show(address + "redirect?http://ads..example.com/");
        Until(() => ended);
        ended = false;

        (await pages[^1].browser).Process.Kill();
        Until(() => ended);

        // Even a page that hangs must leave no files behind.
        view.Run("for (;;);");
        foreach (var page in pages) page.Dispose();
        Until(() => leftBehind.Parent!.GetDirectories() is []);
        site.Stop();
        other.Stop();
        await serving;

        ChromeView Show(string page)
        {
            var view = new ChromeView(Browser.Program!, leftBehind.Parent!.FullName, new(page), page => page.AbsoluteUri.StartsWith(address), play.World.Log);
            view.Finished.Add(_ => finished++);
            view.Refused.Add(page => refused = page.AbsoluteUri);
            view.Ended.Add(() => ended = true);
            pages.Add(view);
            return view;
        }

        void Until(Func<bool> condition)
        {
            for (var clock = Stopwatch.StartNew(); !condition(); Thread.Sleep(5))
            {
                Assert.True(clock.Elapsed < Play.Patience, $"The awaited condition didn't become true in time. The browser requested {string.Join(", ", asked.Concat(strays))}.");
                foreach (var page in pages) page.Advance();
            }
        }
    }

    [FactWithBrowser]
    public async Task Only_films_that_were_playing_resume_when_the_minimised_window_comes_back()
    {
        var (server, address) = Listen();
        var asked = new ConcurrentQueue<string>();
        var serving = Serve(server, asked);
        using var view = new ChromeView(Browser.Program!, Browser.FolderFor(folder.FullName), new(address), _ => true, play.World.Log);
        play.Await(() =>
        {
            view.Advance();
            return view.Picture is { } picture && (picture.Frame.Span[^1] & 0xFF00) < 0x8000; // The page is red. Until it has loaded, the picture is white.
        });
        view.Run("""
            const films = [1, 2, 3].map(() => document.body.appendChild(document.createElement('video')));
            for (const film of films.slice(1)) film.srcObject = document.createElement('canvas').captureStream();
            films[0].play(); // It has no source, so it waits for one.
            films[1].play();
            """);
        view.Run(PageScripts.Pause);
        view.Run($"fetch('{address}' + films.map(film => film.paused))");
        view.Run(PageScripts.Resume);
        view.Run($"fetch('{address}' + films.map(film => film.paused))");
        play.Await(() => asked.Contains("/false,false,true"));
        Assert.Contains("/true,true,true", asked);
        server.Stop();
        await serving;
    }

    [FactWithBrowser]
    public void A_certificate_warning_cant_be_skipped()
    {
        using var key = RSA.Create();
        using var certificate = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1)
            .CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var isWarned = false;
        var reading = Task.Run(async () =>
        {
            // Chrome connects a few times, but sends a request only if the certificate is accepted.
            while (true)
            {
                using var connection = new SslStream(await server.AcceptTcpClientAsync().ContinueWith(client => client.Result.GetStream()));
                try
                {
                    await connection.AuthenticateAsServerAsync(certificate);
                    if (await connection.ReadAsync(new byte[1]) == 1) return;
                }
                catch (Exception error) when (error is IOException or AuthenticationException) { }
            }
        });
        using var view = new ChromeView(Browser.Program!, Browser.FolderFor(folder.FullName), new($"https://localhost:{((IPEndPoint)server.LocalEndpoint).Port}/"), _ => true, play.World.Log);
        view.Failed.Add(_ => isWarned = true);
        play.Await(() =>
        {
            view.Advance();
            return isWarned;
        });
        view.Run("document.querySelector('#details-button').click()");
        view.Run("document.querySelector('#proceed-link').click()");
        Assert.False(reading.Wait(3000));
    }

    /// <summary>Replaces the mail program with a script that only creates an empty file. Returns the path of this file.</summary>
    string StandInForTheMailProgram()
    {
        var letter = Path.Combine(folder.FullName, "letter");
        foreach (var name in new[] { "xdg-email", "xdg-open" }) Script(name, $"touch '{letter}'");
        Environment.SetEnvironmentVariable("PATH", folder.FullName + Path.PathSeparator + Environment.GetEnvironmentVariable("PATH"));
        return letter;
    }

    /// <summary>Writes a shell script that runs this command, and returns its path.</summary>
    string Script(string name, string command)
    {
        var program = Path.Combine(folder.FullName, name);
        File.WriteAllText(program, $"#!/bin/sh\n{command}\n");
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        return program;
    }

    void Open(params string[] addresses)
    {
        var manager = play.Get<BfGameManager>();
        manager.onlineVideos = new(["网站 | a.example"]);
        manager.ShowOnlinePlayPanel(new("动画片", "小鲸鱼", [.. addresses.Select((address, index) => new BfEpisodeData($"第 {index + 1} 集", address))]), 0);
        play.Wait(0.2f);
    }

    static (HttpListener, string) Listen()
    {
        while (true)
        {
            var server = new HttpListener();
            var address = $"http://localhost:{Random.Shared.Next(20000, 60000)}/";
            server.Prefixes.Add(address);
            try
            {
                server.Start();
                return (server, address);
            }
            catch (HttpListenerException)
            {
                // This port is already in use, so the next iteration tries another one.
            }
        }
    }

    static async Task Serve(HttpListener server, ConcurrentQueue<string> paths)
    {
        try
        {
            while (true)
            {
                var asked = await server.GetContextAsync();
                var path = asked.Request.Url!.AbsolutePath;
                paths.Enqueue(path);
                asked.Response.ContentType = "text/html";
                if (path == "/redirect") asked.Response.Redirect(asked.Request.Url.Query[1..]);
                if (path == "/file") asked.Response.Headers["Content-Disposition"] = "attachment; filename=stray.bin";
                asked.Response.Close(Encoding.UTF8.GetBytes("<body style='background:red' onclick=\"this.style.background='blue'\" onwheel=\"this.style.background=event.deltaY>0?'cyan':'blue'\">"), willBlock: false);
            }
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
        {
            // Stopping the server causes this exception.
        }
    }

    /// <summary>A fake web view without a browser, which records the scripts that it should run.</summary>
    sealed class NoView(Uri address) : IWebView
    {
        public string Address => address.AbsoluteUri;
        public List<string> Scripts { get; } = [];
        public bool IsClosed { get; private set; }
        public LiveArt? Picture => null;
        public Signal<int> Finished { get; } = new();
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
