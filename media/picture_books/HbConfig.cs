namespace Whale.Media.PictureBooks;

/// <summary>Finds downloaded films in the cache folder.</summary>
public static class HbConfig
{
    /// <summary>Returns the cache folder, and creates it if it doesn't exist yet.</summary>
    public static string GetCacheDirectory()
    {
        var folder = Path.Combine(World.Current!.Folder, "DidizoVideos");
        Directory.CreateDirectory(folder);
        return folder;
    }

    public static string GetCacheFilePath(HbVideoData videoData) => Path.Combine(GetCacheDirectory(), videoData.GetCacheFileName());

    public static bool IsVideoCached(HbVideoData videoData)
    {
        var file = new FileInfo(GetCacheFilePath(videoData));
        return file.Exists && file.Length > 0;
    }
}
