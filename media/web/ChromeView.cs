using System.Collections.Concurrent;
using System.Net;
using System.Runtime.InteropServices;
using System.Text.Json;
using PuppeteerSharp;
using SkiaSharp;
using Whale.Engine.Storage;

namespace Whale.Media.Web;

/// <summary>
/// Shows pages through a Chrome or Chromium without a window, which sends a picture whenever something has changed. It opens
/// only what it is allowed to, whatever a page asks for.
/// </summary>
sealed class ChromeView : IWebView
{
    const int Width = 1280;
    const int Height = 720;
    const decimal Notch = 100;
    const string ReplacedByAnother = "ERR_ABORTED";

    /// <summary>Some sites send no films to a browser that says it has no window.</summary>
    const string DesktopUserAgent =
        "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/119.0.0.0 Safari/537.36";

    readonly ConcurrentQueue<Action> news = new();
    readonly Func<Uri, bool> isAllowed;
    readonly Log log;
    readonly Task<(IBrowser Browser, IPage Page)> opening;
    Task last;
    uint[]? newest;

    /// <summary>Whether a page was asked for that hasn't come yet.</summary>
    volatile bool isLoading;

    public ChromeView(string program, Func<Uri, bool> isAllowed, Log log)
    {
        (this.isAllowed, this.log) = (isAllowed, log);
        last = opening = log.Watch(Task.Run(() => Open(program)));
    }

    public LiveArt? Picture { get; private set; }
    public Signal<int> Finished { get; } = new();
    public Signal<string> Failed { get; } = new();
    public Signal Ended { get; } = new();

    public void Load(Uri address) => Ask(page => Begin(page.GoToAsync(address.AbsoluteUri, WaitUntilNavigation.DOMContentLoaded)));
    public void Reload() => Ask(page => Begin(page.ReloadAsync(timeout: null, [WaitUntilNavigation.DOMContentLoaded])));
    public void Run(string script) => Ask(async page => await page.EvaluateExpressionAsync(script));
    public void MovePointer(Vector2 share) => Ask(page => page.Mouse.MoveAsync((decimal)(share.X * Width), (decimal)(share.Y * Height)));
    public void Press() => Ask(page => page.Mouse.DownAsync());
    public void Release() => Ask(page => page.Mouse.UpAsync());
    public void Scroll(float notches) => Ask(page => page.Mouse.WheelAsync(0, (decimal)-notches * Notch));

    public void Advance()
    {
        while (news.TryDequeue(out var tell)) tell();
        if (Interlocked.Exchange(ref newest, null) is not { } pixels) return;
        Picture ??= new LiveArt(Width, Height);
        Picture.Frame = pixels;
    }

    public void Dispose() => opening.ContinueWith(opened => opened.Result.Browser.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);

    /// <summary>Does one thing after another, beside the game.</summary>
    void Ask(Func<IPage, Task> wish) => last = log.Watch(last.ContinueWith(_ => Watch(async () => await wish((await opening).Page))).Unwrap());

    /// <summary>A page may take long to come, and the next wish doesn't wait for it.</summary>
    Task Begin(Task loading)
    {
        isLoading = true;
        log.Watch(Watch(() => loading));
        return Task.CompletedTask;
    }

    async Task Watch(Func<Task> wish)
    {
        try
        {
            await wish();
        }
        catch (Exception error) when (error is PuppeteerException or JsonException or ObjectDisposedException or IOException)
        {
            if (!error.Message.Contains(ReplacedByAnother)) news.Enqueue(() => Failed.Raise(error.Message));
        }
    }

    async Task<(IBrowser, IPage)> Open(string program)
    {
        var browser = await Puppeteer.LaunchAsync(new LaunchOptions
        {
            ExecutablePath = program,
            Headless = true,
            // The browser ends when the pipe does, however the app came to its end.
            Pipe = true,
            IgnoredDefaultArgs = ["--mute-audio"],
            Args = ["--autoplay-policy=no-user-gesture-required", .. Environment.UserName == "root" ? ["--no-sandbox"] : Array.Empty<string>()],
            DefaultViewport = new ViewPortOptions { Width = Width, Height = Height },
        });
        var page = (await browser.PagesAsync())[0];
        await page.SetUserAgentAsync(DesktopUserAgent);
        await page.SetRequestInterceptionAsync(true);
        page.Request += (_, asked) => Decide(asked.Request);
        page.Response += (_, answered) => Tell(page, answered.Response);
        page.Dialog += (_, asked) => log.Watch(Watch(() => Answer(asked.Dialog)));
        page.Error += (_, _) => news.Enqueue(Ended.Raise);
        browser.Disconnected += (_, _) => news.Enqueue(Ended.Raise);

        // What a script opens may share the page's thread, which would stand still with it.
        await page.EvaluateExpressionOnNewDocumentAsync("window.open = () => null");
        await CloseOtherWindows(browser);
        var wire = await page.CreateCDPSessionAsync();
        await wire.SendAsync("Browser.setDownloadBehavior", new { behavior = "deny" });
        // One after the other, so that no older picture covers the last one.
        var decoding = Task.CompletedTask;
        wire.MessageReceived += (_, message) =>
        {
            if (message.MessageID != "Page.screencastFrame") return;
            wire.SendAsync("Page.screencastFrameAck", new { sessionId = message.MessageData.GetProperty("sessionId").GetInt32() });
            var file = message.MessageData.GetProperty("data").GetBytesFromBase64();
            decoding = log.Watch(decoding.ContinueWith(_ => newest = Decode(file) ?? newest));
        };
        await wire.SendAsync("Page.startScreencast", new { format = "jpeg", quality = 85, maxWidth = Width, maxHeight = Height });
        return (browser, page);
    }

    /// <summary>What a page opens beside itself stands still at its beginning, so that it is closed before it has asked for anything.</summary>
    async Task CloseOtherWindows(IBrowser browser)
    {
        var guard = await browser.Target.CreateCDPSessionAsync();
        guard.MessageReceived += (_, message) =>
        {
            if (message.MessageID != "Target.attachedToTarget" || !message.MessageData.GetProperty("waitingForDebugger").GetBoolean()) return;
            var target = message.MessageData.GetProperty("targetInfo").GetProperty("targetId").GetString();
            log.Watch(Watch(() => guard.SendAsync("Target.closeTarget", new { targetId = target })));
        };
        await guard.SendAsync("Target.setAutoAttach", new { autoAttach = true, waitForDebuggerOnStart = true, flatten = true, filter = new[] { new { type = "page" } } });
    }

    /// <summary>The page waits for the answer. One that is to be left may go.</summary>
    static Task Answer(Dialog dialog) => dialog.DialogType == DialogType.BeforeUnload ? dialog.Accept() : dialog.Dismiss();

    /// <summary>Where it may not go, the page hears that there is nothing, and stays as it is.</summary>
    async void Decide(IRequest request)
    {
        try
        {
            var isOpened = !request.IsNavigationRequest || Uri.TryCreate(request.Url, UriKind.Absolute, out var address) && isAllowed(address);
            if (isOpened) await request.ContinueAsync();
            else await request.RespondAsync(new ResponseData { Status = HttpStatusCode.NoContent });
            if (!isOpened && isLoading && request.Frame.ParentFrame == null) news.Enqueue(() => Failed.Raise($"It leads to {request.Url}, which isn't allowed."));
        }
        catch (PuppeteerException)
        {
            // The page was left before it had an answer.
        }
    }

    void Tell(IPage page, IResponse response)
    {
        var isRedirect = (int)response.Status is >= 300 and < 400 and not 304;
        if (!response.Request.IsNavigationRequest || response.Frame != page.MainFrame || isRedirect || response.Status == HttpStatusCode.NoContent) return;
        isLoading = false;
        news.Enqueue(() => Finished.Raise((int)response.Status));
    }

    static uint[]? Decode(byte[] file)
    {
        using var bitmap = SKBitmap.Decode(file, new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        return bitmap == null ? null : MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan()).ToArray();
    }
}
