namespace Whale.Media.PictureBooks;

/// <summary>Finds downloaded films in the cache folder.</summary>
public static class HbConfig
{
    public static string GetCacheDirectory() => Directory.CreateDirectory(Path.Combine(World.Current!.Folder, "DidizoVideos")).FullName;

    public static string GetCacheFilePath(HbVideoData videoData) => Path.Combine(GetCacheDirectory(), videoData.GetCacheFileName());

    public static bool IsVideoCached(HbVideoData videoData) => new FileInfo(GetCacheFilePath(videoData)) is { Exists: true, Length: > 0 };
}
