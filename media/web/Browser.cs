namespace Whale.Media.Web;

/// <summary>Finds an installed browser that can show web pages inside the app.</summary>
static class Browser
{
    /// <summary>Folder with the executables of snap packages, such as Ubuntu's Chromium.</summary>
    const string SnapFolder = "/snap/bin";

    /// <summary>Names of the executables, the preferred ones first.</summary>
    static readonly string[] ProgramNames =
    [
        "chromium", "chromium-browser", "google-chrome", "google-chrome-stable", "microsoft-edge", "chrome.exe", "msedge.exe",
        "Google Chrome",
    ];

    static readonly string[] Folders =
    [
        .. (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator, StringSplitOptions.RemoveEmptyEntries),
        // Windows would look for the Linux and macOS folders on drive C, where any account can create them and add a harmful program.
        .. OperatingSystem.IsWindows()
            ? [@"C:\Program Files\Google\Chrome\Application", @"C:\Program Files (x86)\Microsoft\Edge\Application"]
            : (string[])[SnapFolder, "/Applications/Google Chrome.app/Contents/MacOS"],
    ];

    /// <summary>Path of the browser's executable, or null if no browser is installed.</summary>
    public static string? Program { get; } = FindProgram();

    static string? FindProgram()
    {
        var candidates =
            from name in ProgramNames
            from folder in Folders
            select Path.Combine(folder, name);
        return candidates.FirstOrDefault(File.Exists);
    }

    /// <summary>
    /// Returns the folder for the browser's data. It is in the app's folder, except for a browser from a snap package, which can't write
    /// there.
    /// </summary>
    public static string FolderFor(string appFolder)
    {
        var isSnap = Path.GetDirectoryName(Program) == SnapFolder;
        if (!isSnap) return Path.Combine(appFolder, "browser");
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        return Path.Combine(home, "snap/chromium/common", Path.GetFileName(appFolder) + "-browser");
    }
}
