namespace Whale.Media.Web;

/// <summary>Finds an installed browser that can show web pages inside the app.</summary>
static class Browser
{
    /// <summary>Folder with the executables of snap packages, such as Ubuntu's Chromium.</summary>
    const string Snaps = "/snap/bin";

    static readonly string[] Names = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable", "microsoft-edge", "chrome.exe", "msedge.exe"];

    static readonly string[] Folders =
    [
        .. (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator, StringSplitOptions.RemoveEmptyEntries),
        // Windows would look for the Linux and macOS folders on drive C, where any account can create them and add a harmful program.
        .. OperatingSystem.IsWindows()
            ? [@"C:\Program Files\Google\Chrome\Application", @"C:\Program Files (x86)\Microsoft\Edge\Application"]
            : (string[])[Snaps, "/Applications/Google Chrome.app/Contents/MacOS"],
    ];

    /// <summary>Path of the browser's executable, or null if no browser is installed.</summary>
    public static string? Program { get; } =
        Names.Append("Google Chrome").SelectMany(name => Folders.Select(folder => Path.Combine(folder, name))).FirstOrDefault(File.Exists);

    /// <summary>
    /// Returns the folder for the browser's data. It is in the app's folder, except for a browser from a snap package, which can't write
    /// there.
    /// </summary>
    public static string FolderFor(string app) => Path.GetDirectoryName(Program) == Snaps
        ? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), "snap/chromium/common", Path.GetFileName(app) + "-browser")
        : Path.Combine(app, "browser");
}
