namespace Whale.Frame;

/// <summary>Saves the app's settings, checks the free disk space and deletes temporary files.</summary>
public static class TrAndroidStorage
{
    /// <summary>Minimum free disk space in bytes. It is enough to save the training records for a few days.</summary>
    const long MinRoom = 1 << 20;

    static string Folder => World.Current!.Folder;

    /// <summary>Saves all pending changes. Returns whether that succeeded and the disk has enough free space.</summary>
    public static bool TrySave() => World.Current!.AppSettings.Save() & Users.Secrets.Save() && HasFreeSpace;

    static bool HasFreeSpace
    {
        get
        {
            try
            {
                return new DriveInfo(Folder).AvailableFreeSpace >= MinRoom;
            }
            catch (Exception error) when (error is ArgumentException or IOException or UnauthorizedAccessException)
            {
                return true; // Assumes enough space, because some network folders don't report their free space.
            }
        }
    }

    /// <summary>Deletes the temporary files that an interrupted save has left behind. Subfolders stay as they are.</summary>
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
