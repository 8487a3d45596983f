using Whale.Media.Film;

namespace Whale.Media.PictureBooks;

/// <summary>The folder in which the films stay that were downloaded.</summary>
public static class HbConfig
{
    static World World => World.Current!;

    public static string GetCacheDirectory() => Directory.CreateDirectory(Path.Combine(World.Folder, "DidizoVideos")).FullName;

    public static string GetCacheFilePath(HbVideoData videoData) => Path.Combine(GetCacheDirectory(), videoData.GetCacheFileName());

    public static bool IsVideoCached(HbVideoData videoData) => new FileInfo(GetCacheFilePath(videoData)) is { Exists: true, Length: > 0 };

    public static void ClearAllCache()
    {
        try
        {
            Directory.Delete(GetCacheDirectory(), recursive: true);
            World.Log.Info("[HbConfig] 缓存已清理");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            World.Log.Error($"[HbConfig] 清理缓存失败: {error.Message}");
        }
    }

    /// <summary>In bytes. What is still coming may be gone the next moment, and isn't counted.</summary>
    public static long GetCacheSize() => new DirectoryInfo(GetCacheDirectory()).EnumerateFiles("*.mp4").Sum(file => file.Length);

    public static string FormatFileSize(long bytes) => FileSize.Text(bytes, "0.##");
}
