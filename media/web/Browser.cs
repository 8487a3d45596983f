namespace Whale.Media.Web;

/// <summary>The browser of this machine that can show its pages in the app.</summary>
static class Browser
{
    /// <summary>Where Ubuntu has its own Chromium.</summary>
    const string Snaps = "/snap/bin";

    static readonly string[] Names = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable", "microsoft-edge", "chrome.exe", "msedge.exe"];

    static readonly string[] Folders =
    [
        .. (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator, StringSplitOptions.RemoveEmptyEntries),
        Snaps,
        "/Applications/Google Chrome.app/Contents/MacOS",
        @"C:\Program Files\Google\Chrome\Application",
        @"C:\Program Files (x86)\Microsoft\Edge\Application",
    ];

    /// <summary>Its program file, or nothing where there is none.</summary>
    public static string? Program { get; } =
        Names.Append("Google Chrome").SelectMany(name => Folders.Select(folder => Path.Combine(folder, name))).FirstOrDefault(File.Exists);

    /// <summary>
    /// Where it keeps what it needs meanwhile for an app with this folder. A snap sees neither what is hidden in the home nor the
    /// machine's folder for temporary files.
    /// </summary>
    public static string FolderFor(string app) => Path.GetDirectoryName(Program) == Snaps
        ? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), "snap/chromium/common", Path.GetFileName(app) + "-browser")
        : Path.Combine(app, "browser");
}
