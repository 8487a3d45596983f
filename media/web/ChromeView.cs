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
    /// <summary>Distance in pixels that the page scrolls for each notch of the mouse wheel.</summary>
    const decimal PixelsPerNotch = 100;

    /// <summary>Address of the empty page with which the browser starts.</summary>
    const string BlankPage = "about:blank";

    /// <summary>The browser's error text for a page that was replaced by another one, or blocked by this class.</summary>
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

    /// <summary>Signals from the browser's threads. <see cref="Advance"/> raises them on the game's thread.</summary>
    readonly ConcurrentQueue<Action> pendingSignals = new();

    readonly Func<Uri, bool> isAllowed;
    readonly Log log;

    /// <summary>Internal, so that a test can kill the browser.</summary>
    internal readonly Task<IBrowser> startingBrowser;

    readonly Task<IPage> openingPage;
    readonly Screencast screencast = new();
    Task lastCommand = Task.CompletedTask;
    bool isClosed;

    /// <param name="program">Path of the browser's executable.</param>
    /// <param name="folder">Folder for the browser's temporary data.</param>
    /// <param name="address">Address of the first page.</param>
    public ChromeView(string program, string folder, Uri address, Func<Uri, bool> isAllowed, Log log)
    {
        this.isAllowed = isAllowed;
        this.log = log;
        startingBrowser = Task.Run(() => BrowserLauncher.Launch(program, folder));
        openingPage = Task.Run(OpenPage).WaitAsync(StartTimeout);
        RunInOrder(page => GoTo(page, address));
    }

    /// <summary>Opens a page, or returns null if no browser is installed.</summary>
    public static ChromeView? TryOpen(Uri address, Func<Uri, bool> isAllowed)
    {
        if (Browser.Program is not { } program) return null;
        var world = World.Current!;
        return new ChromeView(program, Browser.FolderFor(world.Folder), address, isAllowed, world.Log);
    }

    /// <summary>Whether the browser is still starting. This ends after <see cref="StartTimeout"/> at the latest.</summary>
    public bool IsStarting => !openingPage.IsCompleted;

    public LiveArt? Picture { get; private set; }
    public Signal<int> Responded { get; } = new();
    public Signal<Uri> Refused { get; } = new();
    public Signal<string> Failed { get; } = new();
    public Signal Ended { get; } = new();

    /// <summary>Runs a script. If the script returns a promise, neither this command nor the next one waits for it.</summary>
    public void Run(string script)
    {
        // The browser would wait for a promise, so the script returns null instead.
        var scriptWithoutResult = script + "; null";
        RunInOrder(page => page.EvaluateExpressionAsync(scriptWithoutResult));
    }

    /// <summary>Evaluates an expression on the page, and passes its value to a method during a later <see cref="Advance"/>.</summary>
    public void Read<T>(string expression, Action<T> receive) => RunInOrder(async page =>
    {
        var value = await page.EvaluateExpressionAsync<T>(expression);
        pendingSignals.Enqueue(() => receive(value));
    });

    /// <summary>Waits for the page's file input, and chooses a file for it. The page can read no other file.</summary>
    public void ChooseFile(string file) => RunInOrder(async page =>
    {
        var input = await page.WaitForSelectorAsync("input");
        await input.UploadFileAsync(file);
    });

    public void MovePointer(Vector2 fraction)
    {
        var x = (decimal)(fraction.X * Screencast.Width);
        var y = (decimal)(fraction.Y * Screencast.Height);
        RunInOrder(page => page.Mouse.MoveAsync(x, y));
    }

    public void Press() => RunInOrder(page => page.Mouse.DownAsync());
    public void Release() => RunInOrder(page => page.Mouse.UpAsync());

    public void Scroll(float notches)
    {
        // In a browser, positive values scroll down.
        var pixels = (decimal)-notches * PixelsPerNotch;
        RunInOrder(page => page.Mouse.WheelAsync(deltaX: 0, deltaY: pixels));
    }

    public void Advance()
    {
        while (!isClosed && pendingSignals.TryDequeue(out var raise)) raise();
        if (screencast.Take() is not { } pixels) return;
        Picture ??= new LiveArt(Screencast.Width, Screencast.Height);
        Picture.CurrentPixels = pixels;
    }

    /// <summary>Closes the browser without waiting for the page, which may hang. The view raises no signals after this.</summary>
    public void Dispose()
    {
        isClosed = true;
        // Killing only the process would miss a browser that a script has started. Killing its children too is no better: .NET first stops
        // each process for a moment. If the app ended in this moment, the browser would stay stopped forever, while the sound goes on.
        startingBrowser.ContinueWith(browser => browser.Result.CloseAsync(), TaskContinuationOptions.OnlyOnRanToCompletion);
    }

    /// <summary>Runs commands on the page one after another, on a background thread.</summary>
    void RunInOrder(Func<IPage, Task> command)
    {
        var previousCommand = lastCommand;
        lastCommand = log.Watch(Task.Run(WaitAndRun));

        async Task WaitAndRun()
        {
            await previousCommand;
            await TryRun(RunOnPage); // also reports if the page itself couldn't be opened
        }

        async Task RunOnPage()
        {
            var page = await openingPage;
            await command(page);
        }
    }

    /// <summary>
    /// Runs a command on the page, and raises <see cref="Failed"/> if it fails. Exceptions after the view was closed are ignored.
    /// </summary>
    async Task TryRun(Func<Task> command)
    {
        try
        {
            await command();
        }
        catch (Exception error) when (isClosed || IsBrowserError(error))
        {
            // If the view was closed, `Advance` doesn't raise this signal any more.
            pendingSignals.Enqueue(() => Failed.Raise(error.Message));
        }
    }

    /// <summary>While a browser crashes, Puppeteer can also throw a <see cref="NullReferenceException"/>.</summary>
    static bool IsBrowserError(Exception error) =>
        error is PuppeteerException or ProcessException or TimeoutException or JsonException or ObjectDisposedException or IOException
            or NullReferenceException;

    // ---- The web page ----

    async Task<IPage> OpenPage()
    {
        var browser = await startingBrowser;
        var page = (await browser.PagesAsync())[0];
        await page.SetUserAgentAsync(DesktopUserAgent);
        await page.SetRequestInterceptionAsync(true);
        page.Request += (_, args) => log.Watch(AllowOrRefuse(args.Request));
        page.Response += (_, args) => ReportStatus(page, args.Response);
        page.FrameNavigated += (_, args) => RefuseForbiddenPage(args.Frame);
        page.Dialog += (_, args) => log.Watch(TryRun(() => CloseDialog(args.Dialog)));
        page.Error += (_, _) => pendingSignals.Enqueue(Ended.Raise); // The page has crashed.
        browser.Disconnected += (_, _) => pendingSignals.Enqueue(Ended.Raise);

        await page.EvaluateExpressionOnNewDocumentAsync(StayOnPage);
        await StartClosingNewWindows(browser);
        var session = await page.CreateCDPSessionAsync();
        await session.SendAsync("Browser.setDownloadBehavior", new { behavior = "deny" });
        session.MessageReceived += (_, message) =>
        {
            if (message.MessageID == "Page.screencastFrame") ReceiveScreenshot(session, message.MessageData);
        };
        await StartScreencast(session);
        return page;
    }

    void ReceiveScreenshot(ICDPSession session, JsonElement message)
    {
        var file = message.GetProperty("data").GetBytesFromBase64();
        var sessionId = message.GetProperty("sessionId").GetInt32();
        log.Watch(screencast.Receive(file,
            acknowledge: () => TryRun(() => session.SendAsync("Page.screencastFrameAck", new { sessionId })),
            restart: () => TryRun(() => RestartScreencast(session))));
    }

    static Task StartScreencast(ICDPSession session)
    {
        var settings = new { format = "jpeg", quality = 85, maxWidth = Screencast.Width, maxHeight = Screencast.Height };
        return session.SendAsync("Page.startScreencast", settings);
    }

    static async Task RestartScreencast(ICDPSession session)
    {
        await session.SendAsync("Page.stopScreencast");
        await StartScreencast(session);
    }

    /// <summary>
    /// From now on, closes every window that the page opens. New windows are paused at startup, so they are closed before they load
    /// anything.
    /// </summary>
    async Task StartClosingNewWindows(IBrowser browser)
    {
        var session = await browser.Target.CreateCDPSessionAsync();
        session.MessageReceived += (_, message) =>
        {
            if (message.MessageID != "Target.attachedToTarget") return;
            // The settings below make each new window wait for a debugger. The first window was open before.
            var isNewWindow = message.MessageData.GetProperty("waitingForDebugger").GetBoolean();
            if (!isNewWindow) return;
            var targetId = message.MessageData.GetProperty("targetInfo").GetProperty("targetId").GetString();
            log.Watch(TryRun(() => session.SendAsync("Target.closeTarget", new { targetId })));
        };
        await session.SendAsync("Target.setAutoAttach", new
        {
            autoAttach = true,
            waitForDebuggerOnStart = true,
            flatten = true,
            filter = new[] { new { type = "page" } },
        });
    }

    /// <summary>Closes an alert or another dialog that would block the web page.</summary>
    static Task CloseDialog(Dialog dialog)
    {
        var asksWhetherToLeave = dialog.DialogType == DialogType.BeforeUnload;
        return asksWhetherToLeave ? dialog.Accept() : dialog.Dismiss();
    }

    /// <summary>Opens an address, and returns when the browser has begun to show the page.</summary>
    async Task GoTo(IPage page, Uri address)
    {
        var result = await page.Client.SendAsync<NavigationResult>("Page.navigate", new { url = address.AbsoluteUri });
        if (result.errorText is not (null or Aborted)) pendingSignals.Enqueue(() => Failed.Raise(result.errorText));
    }

    /// <param name="errorText">Null if the page was opened.</param>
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
            // A page that is already open stays open. Only if there is none, the view has nothing to show.
            var isFirstPage = request.Frame is { ParentFrame: null, Url: BlankPage };
            if (isFirstPage) Refuse(request.Url);
        }
        catch (PuppeteerException)
        {
            // The browser has already left the page.
        }
    }

    /// <summary>
    /// Refuses a forbidden page that the browser has loaded in advance. Such a page opens without a request that could be blocked.
    /// </summary>
    void RefuseForbiddenPage(IFrame frame)
    {
        var isWholePage = frame.ParentFrame == null;
        var isFromWeb = frame.Url.StartsWith("http", StringComparison.Ordinal);
        if (isWholePage && isFromWeb && !MayOpen(frame.Url)) Refuse(frame.Url);
    }

    bool MayOpen(string url) => ToAddress(url) is { } address && isAllowed(address);

    /// <summary>
    /// Reports a forbidden page. If .NET can't parse the page's address, <see cref="Refused"/> can't report it, so the view only ends.
    /// </summary>
    void Refuse(string url)
    {
        var address = ToAddress(url);
        if (address != null) pendingSignals.Enqueue(() => Refused.Raise(address));
        else pendingSignals.Enqueue(Ended.Raise);
    }

    /// <summary>Returns null for a URL that browsers accept but .NET doesn't, such as "http://ads..example.com/".</summary>
    static Uri? ToAddress(string url) => Uri.TryCreate(url, UriKind.Absolute, out var address) ? address : null;

    void ReportStatus(IPage page, IResponse response)
    {
        var isWholePage = response.Request.IsNavigationRequest && response.Frame == page.MainFrame;
        var status = (int)response.Status;
        var isRedirect = status is >= 300 and < 400 and not 304;
        // Forbidden pages get a response without content.
        var isBlocked = response.Status == HttpStatusCode.NoContent;
        if (isWholePage && !isRedirect && !isBlocked) pendingSignals.Enqueue(() => Responded.Raise(status));
    }
}
