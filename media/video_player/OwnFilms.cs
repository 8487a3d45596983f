using System.Globalization;

namespace Whale.Media.VideoPlayer;

/// <summary>Finds the films that lie in the folders of whoever uses the computer.</summary>
static class OwnFilms
{
    static readonly string[] Endings = [".mp4", ".avi", ".mov", ".3gp", ".mkv", ".wmv", ".flv"];

    public static string[] Folders { get; } =
    [
        Environment.GetFolderPath(Environment.SpecialFolder.MyVideos),
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), "Downloads"),
    ];

    /// <param name="depth">How many folders further down to look.</param>
    public static IEnumerable<FileInfo> In(string folder, int depth)
    {
        var options = new EnumerationOptions { RecurseSubdirectories = depth > 0, MaxRecursionDepth = depth, IgnoreInaccessible = true };
        return Directory.Exists(folder)
            ? new DirectoryInfo(folder).EnumerateFiles("*", options).Where(file => Endings.Contains(file.Extension.ToLowerInvariant()))
            : [];
    }

    public static string SizeText(long bytes) => bytes switch
    {
        < 1L << 10 => $"{bytes} B",
        < 1L << 20 => Rounded(bytes / 1024f, "KB"),
        < 1L << 30 => Rounded(bytes / 1048576f, "MB"),
        _ => Rounded(bytes / 1073741824f, "GB"),
    };

    static string Rounded(float number, string unit) => string.Create(CultureInfo.InvariantCulture, $"{number:F1} {unit}");
}
