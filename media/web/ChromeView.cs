using System.Collections.Concurrent;
using System.Net;
using System.Text.Json;
using PuppeteerSharp;
using Whale.Engine.Storage;

namespace Whale.Media.Web;

/// <summary>
/// Shows a web page with headless Chrome or Chromium, which sends a screenshot whenever the page changes. Only allowed pages are opened.
/// </summary>
sealed class ChromeView : IWebView
{
    const decimal Notch = 100;
    const string Blank = "about:blank";
    const string Aborted = "net::ERR_ABORTED";

    /// <summary>
    /// Time limit for starting the browser, because a crash at startup may not be reported. It is long enough for a busy computer.
    /// </summary>
    static readonly TimeSpan StartTimeout = TimeSpan.FromSeconds(35);

    /// <summary>
    /// Script that blocks new windows and links to other programs, because they could freeze the page or replace it with an error message.
    /// </summary>
    const string StayOnPage = """
        window.open = () => null;
        navigation.addEventListener('navigate', event => /^(https?|about|blob|data):/.test(event.destination.url) || event.preventDefault());
        """;

    /// <summary>Identifies the browser as a desktop browser, because some sites don't serve video to headless browsers.</summary>
    const string DesktopUserAgent =
        "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/119.0.0.0 Safari/537.36";

    /// <summary>Maximum size of the browser's cache, in bytes. The data stored by websites has a separate limit of the same size.</summary>
    const int MaxStored = 256 << 20;

    /// <summary>
    /// Command-line switches for the browser. Films may start without a click. Picture-in-picture is disabled, because its separate window
    /// would be invisible.
    /// </summary>
    static readonly string[] Switches =
    [
        $"--enable-features=StorageQuotaSettings:PoolSizeBytes/{MaxStored}", $"--disk-cache-size={MaxStored}",
        "--autoplay-policy=no-user-gesture-required", $"--screen-info={{{Screencast.Width}x{Screencast.Height}}}",
        "--blink-settings=pictureInPictureEnabled=false", "--disable-blink-features=DocumentPictureInPictureAPI",
    ];

    readonly ConcurrentQueue<Action> events = new();
    readonly Func<Uri, bool> isAllowed;
    readonly Log log;
    internal readonly Task<IBrowser> browser;
    readonly Task<IPage> page;
    readonly Screencast pictures = new();
    Task last;
    bool isClosed;

    /// <param name="folder">Folder for the browser's temporary data.</param>
    public ChromeView(string program, string folder, Uri address, Func<Uri, bool> isAllowed, Log log)
    {
        (this.isAllowed, this.log) = (isAllowed, log);
        browser = Task.Run(() => Launch(program, folder));
        page = Task.Run(Open).WaitAsync(StartTimeout);
        last = Task.CompletedTask;
        RunInOrder(page => GoTo(page, address));
    }

    public LiveArt? Picture { get; private set; }
    public Signal<int> Finished { get; } = new();
    public Signal<Uri> Refused { get; } = new();
    public Signal<string> Failed { get; } = new();
    public Signal Ended { get; } = new();

    /// <summary>Runs a script. If the script returns a promise, neither this command nor the next one waits for it.</summary>
    public void Run(string script) => RunInOrder(page => page.EvaluateExpressionAsync(script + "; null"));
    public void MovePointer(Vector2 fraction) => RunInOrder(page => page.Mouse.MoveAsync((decimal)(fraction.X * Screencast.Width), (decimal)(fraction.Y * Screencast.Height)));
    public void Press() => RunInOrder(page => page.Mouse.DownAsync());
    public void Release() => RunInOrder(page => page.Mouse.UpAsync());
    public void Scroll(float notches) => RunInOrder(page => page.Mouse.WheelAsync(0, (decimal)-notches * Notch));

    public void Advance()
    {
        while (!isClosed && events.TryDequeue(out var raise)) raise();
        if (pictures.Take() is not { } pixels) return;
        Picture ??= new LiveArt(Screencast.Width, Screencast.Height);
        Picture.Frame = pixels;
    }

    /// <summary>Runs commands on the page one after another, on a background thread.</summary>
    void RunInOrder(Func<IPage, Task> request)
    {
        var before = last;
        last = log.Watch(Task.Run(async () =>
        {
            await before;
            await Try(async () => await request(await page));
        }));
    }

    /// <summary>
    /// Runs a command on the page, and raises <see cref="Failed"/> if it fails. Exceptions after the view was closed are ignored.
    /// </summary>
    async Task Try(Func<Task> request)
    {
        try
        {
            await request();
        }
        catch (Exception error) when (isClosed || error is PuppeteerException or ProcessException or TimeoutException or JsonException or ObjectDisposedException or IOException)
        {
            events.Enqueue(() => Failed.Raise(error.Message));
        }
    }

    // ---- The browser ----

    static async Task<IBrowser> Launch(string program, string folder)
    {
        var profile = new BrowserProfile(folder);
        var browser = await Puppeteer.LaunchAsync(new LaunchOptions
        {
            ExecutablePath = program,
            UserDataDir = profile.Folder,
            Headless = true,
            // The browser exits when this pipe closes, so it never keeps running without the app, even after a crash.
            Pipe = true,
            IgnoredDefaultArgs = ["--mute-audio"],
            Args = [.. Switches, .. Environment.UserName == "root" ? ["--no-sandbox"] : Array.Empty<string>()],
            DefaultViewport = new ViewPortOptions { Width = Screencast.Width, Height = Screencast.Height },
        });
        browser.Process.Exited += (_, _) => profile.Dispose();
        return browser;
    }

    /// <summary>Kills the browser without waiting for the page, which may hang. The view raises no signals after this.</summary>
    public void Dispose()
    {
        isClosed = true;
        browser.ContinueWith(launched => launched.Result.Process.Kill(entireProcessTree: true), TaskContinuationOptions.OnlyOnRanToCompletion);
    }

    // ---- The web page ----

    async Task<IPage> Open()
    {
        var browser = await this.browser;
        var page = (await browser.PagesAsync())[0];
        await page.SetUserAgentAsync(DesktopUserAgent);
        await page.SetRequestInterceptionAsync(true);
        page.Request += (_, args) => log.Watch(AllowOrRefuse(args.Request));
        page.Response += (_, args) => ReportStatus(page, args.Response);
        page.FrameNavigated += (_, args) => Check(args.Frame);
        page.Dialog += (_, args) => log.Watch(Try(() => Answer(args.Dialog)));
        page.Error += (_, _) => events.Enqueue(Ended.Raise);
        browser.Disconnected += (_, _) => events.Enqueue(Ended.Raise);

        await page.EvaluateExpressionOnNewDocumentAsync(StayOnPage);
        await CloseOtherWindows(browser);
        var wire = await page.CreateCDPSessionAsync();
        await wire.SendAsync("Browser.setDownloadBehavior", new { behavior = "deny" });
        wire.MessageReceived += (_, message) =>
        {
            if (message.MessageID != "Page.screencastFrame") return;
            var sessionId = message.MessageData.GetProperty("sessionId").GetInt32();
            log.Watch(pictures.Receive(message.MessageData.GetProperty("data").GetBytesFromBase64(),
                acknowledge: () => Try(() => wire.SendAsync("Page.screencastFrameAck", new { sessionId })),
                restart: () => Try(() => RestartScreencast(wire))));
        };
        await StartScreencast(wire);
        return page;
    }

    static Task StartScreencast(ICDPSession wire)
    {
        var settings = new { format = "jpeg", quality = 85, maxWidth = Screencast.Width, maxHeight = Screencast.Height };
        return wire.SendAsync("Page.startScreencast", settings);
    }

    static async Task RestartScreencast(ICDPSession wire)
    {
        await wire.SendAsync("Page.stopScreencast");
        await StartScreencast(wire);
    }

    /// <summary>
    /// Closes every window that the page opens. New windows are paused at startup, so they are closed before they load anything.
    /// </summary>
    async Task CloseOtherWindows(IBrowser browser)
    {
        var guard = await browser.Target.CreateCDPSessionAsync();
        guard.MessageReceived += (_, message) =>
        {
            if (message.MessageID != "Target.attachedToTarget" || !message.MessageData.GetProperty("waitingForDebugger").GetBoolean()) return;
            var target = message.MessageData.GetProperty("targetInfo").GetProperty("targetId").GetString();
            log.Watch(Try(() => guard.SendAsync("Target.closeTarget", new { targetId = target })));
        };
        await guard.SendAsync("Target.setAutoAttach", new { autoAttach = true, waitForDebuggerOnStart = true, flatten = true, filter = new[] { new { type = "page" } } });
    }

    /// <summary>Closes an alert or another dialog that would block the web page.</summary>
    static Task Answer(Dialog dialog) => dialog.DialogType == DialogType.BeforeUnload ? dialog.Accept() : dialog.Dismiss();

    /// <summary>Opens an address, and returns when the browser has begun to show the page.</summary>
    async Task GoTo(IPage page, Uri address)
    {
        var answer = await page.Client.SendAsync<NavigationResult>("Page.navigate", new { url = address.AbsoluteUri });
        if (answer.errorText is not (null or Aborted)) events.Enqueue(() => Failed.Raise(answer.errorText));
    }

    sealed record NavigationResult(string? errorText);

    /// <summary>Blocks forbidden pages with an empty response, so that the browser stays on the current page.</summary>
    async Task AllowOrRefuse(IRequest request)
    {
        try
        {
            if (!request.IsNavigationRequest || MayOpen(request.Url))
            {
                await request.ContinueAsync();
                return;
            }
            await request.RespondAsync(new ResponseData { Status = HttpStatusCode.NoContent });
            if (request.Frame is { ParentFrame: null, Url: Blank }) Refuse(request.Url);
        }
        catch (PuppeteerException)
        {
            // The browser has already left the page.
        }
    }

    /// <summary>
    /// Refuses a forbidden page that the browser has loaded in advance. Such a page opens without a request that could be blocked.
    /// </summary>
    void Check(IFrame frame)
    {
        if (frame.ParentFrame == null && frame.Url.StartsWith("http", StringComparison.Ordinal) && !MayOpen(frame.Url)) Refuse(frame.Url);
    }

    bool MayOpen(string page) => AddressOf(page) is { } address && isAllowed(address);

    void Refuse(string page) => events.Enqueue(AddressOf(page) is { } address ? () => Refused.Raise(address) : Ended.Raise);

    /// <summary>Returns null for a URL that browsers accept but .NET doesn't, such as "http://ads..example.com/".</summary>
    static Uri? AddressOf(string page) => Uri.TryCreate(page, UriKind.Absolute, out var address) ? address : null;

    void ReportStatus(IPage page, IResponse response)
    {
        var isRedirect = (int)response.Status is >= 300 and < 400 and not 304;
        if (response.Request.IsNavigationRequest && response.Frame == page.MainFrame && !isRedirect && response.Status != HttpStatusCode.NoContent)
            events.Enqueue(() => Finished.Raise((int)response.Status));
    }
}
