namespace Whale.Media.Web;

/// <summary>The browser of this machine that can show its pages in the app.</summary>
static class Browser
{
    static readonly string[] Names = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable", "microsoft-edge", "chrome.exe", "msedge.exe"];

    static readonly string[] Places =
    [
        .. (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator, StringSplitOptions.RemoveEmptyEntries),
        "/Applications/Google Chrome.app/Contents/MacOS",
        @"C:\Program Files\Google\Chrome\Application",
        @"C:\Program Files (x86)\Microsoft\Edge\Application",
    ];

    /// <summary>Its program file, or nothing where there is none.</summary>
    public static string? Program { get; } =
        Names.Append("Google Chrome").SelectMany(name => Places.Select(place => Path.Combine(place, name))).FirstOrDefault(File.Exists);
}
