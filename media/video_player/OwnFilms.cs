using System.Globalization;

namespace Whale.Media.VideoPlayer;

/// <summary>Finds films on the computer and on connected drives.</summary>
static class OwnFilms
{
    static readonly string[] Extensions =
        [".mp4", ".avi", ".mov", ".3gp", ".mkv", ".wmv", ".flv", ".webm", ".mpg", ".mpeg", ".m4v", ".ogv", ".rmvb", ".vob", ".ts"];

    /// <summary>Folders in which desktops mount connected drives.</summary>
    static readonly string[] MountFolders = ["/media/", "/run/media/", "/mnt/", "/Volumes/"];

    static readonly string[] Units = ["B", "KB", "MB", "GB"];

    /// <summary>Folders that usually contain the user's films.</summary>
    public static string[] Folders { get; } =
    [
        Environment.GetFolderPath(Environment.SpecialFolder.MyVideos),
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures),
        Downloads(),
    ];

    /// <param name="depth">Number of levels of subfolders to search.</param>
    public static IEnumerable<FileInfo> In(string folder, int depth)
    {
        var options = new EnumerationOptions { RecurseSubdirectories = depth > 0, MaxRecursionDepth = depth, IgnoreInaccessible = true };
        return Directory.Exists(folder)
            ? new DirectoryInfo(folder).EnumerateFiles("*", options).Where(file => Extensions.Contains(file.Extension.ToLowerInvariant()))
            : [];
    }

    /// <summary>Returns the connected drives, such as USB sticks and discs.</summary>
    public static IEnumerable<string> Drives() =>
        DriveInfo.GetDrives().Where(drive => OperatingSystem.IsWindows() || MountFolders.Any(drive.Name.StartsWith))
            .Where(drive => drive.IsReady).Select(drive => drive.Name);

    /// <summary>Returns a file's size as text, such as "1.5 KB".</summary>
    public static string SizeText(long bytes)
    {
        var (size, unit) = ((double)bytes, 0);
        for (; size >= 1024 && unit < Units.Length - 1; unit++) size /= 1024;
        return $"{size.ToString(unit == 0 ? "0" : "F1", CultureInfo.InvariantCulture)} {Units[unit]}";
    }

    /// <summary>Returns the user's download folder. On Linux its name depends on the language, and is stored in a file.</summary>
    static string Downloads()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        var names = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData), "user-dirs.dirs");
        return (File.Exists(names) ? DownloadsIn(File.ReadLines(names), home) : null) ?? Path.Combine(home, "Downloads");
    }

    /// <summary>Returns the download folder from the file "user-dirs.dirs", or null.</summary>
    /// <param name="lines">Lines such as XDG_DOWNLOAD_DIR="$HOME/下载".</param>
    internal static string? DownloadsIn(IEnumerable<string> lines, string home) =>
        lines.Select(line => line.Split('=', 2, StringSplitOptions.TrimEntries)).LastOrDefault(parts => parts is ["XDG_DOWNLOAD_DIR", _])?[1]
            .Trim('"').Replace("$HOME", home);
}
