namespace Whale.Frame;

/// <summary>Saves the frame's settings, checks the free disk space and deletes temporary files.</summary>
public static class TrAndroidStorage
{
    /// <summary>Free bytes that the disk must have. The records and the whale need this much in some days.</summary>
    const long LeastRoom = 1 << 20;

    static string Folder => World.Current!.Folder;

    /// <summary>Saves all pending changes. Returns whether that worked and the disk has room for more.</summary>
    public static bool TrySave() => World.Current!.AppSettings.Save() & Users.Secrets.Save() && HasFreeSpace;

    static bool HasFreeSpace
    {
        get
        {
            try
            {
                return new DriveInfo(Folder).AvailableFreeSpace >= LeastRoom;
            }
            catch (Exception error) when (error is ArgumentException or IOException or UnauthorizedAccessException)
            {
                return true; // Network folders may not report their free space.
            }
        }
    }

    /// <summary>Deletes the temporary files that an interrupted save has left. Subfolders stay as they are.</summary>
    public static void CleanTempFiles()
    {
        try
        {
            Directory.CreateDirectory(Folder);
            foreach (var file in Directory.EnumerateFiles(Folder, "*.tmp")) File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            World.Current!.Log.Warning($"[TrAndroidStorage] 清理临时文件失败: {error.Message}");
        }
    }
}
