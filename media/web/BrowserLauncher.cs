using PuppeteerSharp;

namespace Whale.Media.Web;

/// <summary>Starts a browser without a window. <see cref="ChromeView"/> shows its page inside the app.</summary>
static class BrowserLauncher
{
    /// <summary>Maximum size of the browser's cache, in bytes. The data stored by websites has a separate limit of the same size.</summary>
    const int MaxCacheSize = 256 << 20;

    static readonly string ScreenSize = $"{Screencast.Width}x{Screencast.Height}";

    /// <summary>
    /// Command-line switches for the browser. Films may start without a click. Picture-in-picture is disabled, because its separate window
    /// would be invisible.
    /// </summary>
    static readonly string[] Switches =
    [
        $"--enable-features=StorageQuotaSettings:PoolSizeBytes/{MaxCacheSize}",
        $"--disk-cache-size={MaxCacheSize}",
        "--autoplay-policy=no-user-gesture-required",
        "--screen-info={" + ScreenSize + "}",
        "--blink-settings=pictureInPictureEnabled=false",
        "--disable-blink-features=DocumentPictureInPictureAPI",
    ];

    /// <param name="program">Path of the browser's executable.</param>
    /// <param name="folder">Folder for the browser's temporary data.</param>
    public static async Task<IBrowser> Launch(string program, string folder)
    {
        var profile = new BrowserProfile(folder);
        // Chrome refuses to start as root with its sandbox.
        string[] rootSwitches = Environment.UserName == "root" ? ["--no-sandbox"] : [];
        var browser = await Puppeteer.LaunchAsync(new LaunchOptions
        {
            ExecutablePath = program,
            UserDataDir = profile.Folder,
            Headless = true,
            // The browser exits when this pipe closes, so it never keeps running without the app, even after a crash.
            Pipe = true,
            IgnoredDefaultArgs = ["--mute-audio"],
            Args = [.. Switches, .. rootSwitches],
            DefaultViewport = new ViewPortOptions { Width = Screencast.Width, Height = Screencast.Height },
        });
        // `Dispose` takes ten seconds. That doesn't block the game, because .NET raises this event on a background thread.
        browser.Process.Exited += (_, _) => profile.Dispose();
        return browser;
    }
}
