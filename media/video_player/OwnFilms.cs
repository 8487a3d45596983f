using System.Globalization;

namespace Whale.Media.VideoPlayer;

/// <summary>Finds films in the user's folders.</summary>
static class OwnFilms
{
    static readonly string[] Units = ["B", "KB", "MB", "GB"];

    /// <summary>Folders that usually contain the user's films.</summary>
    public static string[] Folders { get; } =
    [
        Environment.GetFolderPath(Environment.SpecialFolder.MyVideos),
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures),
        Downloads(),
    ];

    /// <summary>Returns the first film in a folder, or null if there is none.</summary>
    public static FileInfo? FirstIn(string folder) => Directory.Exists(folder)
        ? new DirectoryInfo(folder).EnumerateFiles("*", new EnumerationOptions()).FirstOrDefault(IsFilm)
        : null;

    static bool IsFilm(FileInfo file) => FilmDialog.Extensions.Split(';').Contains(file.Extension.TrimStart('.').ToLowerInvariant());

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
