using System.Globalization;

namespace Whale.Media.VideoPlayer;

/// <summary>Finds the films that lie on the computer, and on what is plugged into it.</summary>
static class OwnFilms
{
    static readonly string[] Extensions =
        [".mp4", ".avi", ".mov", ".3gp", ".mkv", ".wmv", ".flv", ".webm", ".mpg", ".mpeg", ".m4v", ".ogv", ".rmvb", ".vob", ".ts"];

    /// <summary>Under these a desktop shows what is plugged in.</summary>
    static readonly string[] MountFolders = ["/media/", "/run/media/", "/mnt/", "/Volumes/"];

    static readonly string[] Units = ["B", "KB", "MB", "GB"];

    /// <summary>Where films usually are.</summary>
    public static string[] Folders { get; } =
    [
        Environment.GetFolderPath(Environment.SpecialFolder.MyVideos),
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures),
        Downloads(),
    ];

    /// <param name="depth">How many folders further down to look.</param>
    public static IEnumerable<FileInfo> In(string folder, int depth)
    {
        var options = new EnumerationOptions { RecurseSubdirectories = depth > 0, MaxRecursionDepth = depth, IgnoreInaccessible = true };
        return Directory.Exists(folder)
            ? new DirectoryInfo(folder).EnumerateFiles("*", options).Where(file => Extensions.Contains(file.Extension.ToLowerInvariant()))
            : [];
    }

    /// <summary>Sticks, discs and other drives that are there now.</summary>
    public static IEnumerable<string> Drives() =>
        DriveInfo.GetDrives().Where(drive => OperatingSystem.IsWindows() || MountFolders.Any(drive.Name.StartsWith))
            .Where(drive => drive.IsReady).Select(drive => drive.Name);

    /// <summary>Such as "1.5 KB".</summary>
    public static string SizeText(long bytes)
    {
        var (size, unit) = ((double)bytes, 0);
        for (; size >= 1024 && unit < Units.Length - 1; unit++) size /= 1024;
        return $"{size.ToString(unit == 0 ? "0" : "F1", CultureInfo.InvariantCulture)} {Units[unit]}";
    }

    /// <summary>Linux desktops give this folder a name in the user's language, and write it down.</summary>
    static string Downloads()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        var names = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData), "user-dirs.dirs");
        return (File.Exists(names) ? DownloadsIn(File.ReadLines(names), home) : null) ?? Path.Combine(home, "Downloads");
    }

    /// <param name="lines">Such as XDG_DOWNLOAD_DIR="$HOME/下载".</param>
    internal static string? DownloadsIn(IEnumerable<string> lines, string home) =>
        lines.Select(line => line.Split('=', 2, StringSplitOptions.TrimEntries)).LastOrDefault(parts => parts is ["XDG_DOWNLOAD_DIR", _])?[1]
            .Trim('"').Replace("$HOME", home);
}
