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
    public static FileInfo? FirstIn(string folder)
    {
        if (!Directory.Exists(folder)) return null;
        // These options skip hidden files, and files that the user may not read.
        var files = new DirectoryInfo(folder).EnumerateFiles("*", new EnumerationOptions());
        return files.FirstOrDefault(IsFilm);
    }

    static bool IsFilm(FileInfo file)
    {
        var extension = file.Extension.TrimStart('.').ToLowerInvariant();
        return FilmDialog.Extensions.Split(';').Contains(extension);
    }

    /// <summary>Returns a file's size as text, such as "1.5 KB".</summary>
    public static string SizeText(long bytes)
    {
        var size = (double)bytes;
        var unit = 0;
        while (size >= 1024 && unit < Units.Length - 1)
        {
            size /= 1024;
            unit++;
        }
        var format = unit == 0 ? "0" : "F1";
        return $"{size.ToString(format, CultureInfo.InvariantCulture)} {Units[unit]}";
    }

    /// <summary>Returns the user's download folder. On Linux its name depends on the language, and is stored in a file.</summary>
    static string Downloads()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        var settingsFolder = Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData);
        var folderNamesFile = Path.Combine(settingsFolder, "user-dirs.dirs");
        var localizedFolder = File.Exists(folderNamesFile) ? DownloadsIn(File.ReadLines(folderNamesFile), home) : null;
        return localizedFolder ?? Path.Combine(home, "Downloads");
    }

    /// <summary>Returns the download folder from the file "user-dirs.dirs", or null.</summary>
    /// <param name="lines">Lines such as XDG_DOWNLOAD_DIR="$HOME/下载".</param>
    internal static string? DownloadsIn(IEnumerable<string> lines, string home)
    {
        var settings = lines.Select(line => line.Split('=', 2, StringSplitOptions.TrimEntries));
        var downloadSetting = settings.LastOrDefault(setting => setting is ["XDG_DOWNLOAD_DIR", _]);
        return downloadSetting?[1].Trim('"').Replace("$HOME", home);
    }
}
