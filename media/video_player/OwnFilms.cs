using Whale.Media.Film;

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

    public static string SizeText(long bytes) => FileSize.Text(bytes, "F1");
}
