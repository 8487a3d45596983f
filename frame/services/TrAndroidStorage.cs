namespace Whale.Frame;

/// <summary>
/// Saves the app's settings, checks the free disk space and deletes temporary files. In spite of its name, this is for desktop computers.
/// </summary>
public static class TrAndroidStorage
{
    /// <summary>Minimum free disk space in bytes. It is enough to save the training records for a few days.</summary>
    const long MinFreeSpace = 1 << 20;

    static string Folder => World.Current!.Folder;

    /// <summary>Saves all pending changes. Returns whether that succeeded and the disk has enough free space.</summary>
    public static bool TrySave()
    {
        // Both are saved, even if the first one fails.
        var areSettingsSaved = World.Current!.AppSettings.Save();
        var areSecretsSaved = Users.Secrets.Save();
        return areSettingsSaved && areSecretsSaved && HasFreeSpace;
    }

    static bool HasFreeSpace
    {
        get
        {
            try
            {
                return new DriveInfo(Folder).AvailableFreeSpace >= MinFreeSpace;
            }
            catch (Exception error) when (error is ArgumentException or IOException or UnauthorizedAccessException)
            {
                // Assumes enough space, because some network folders don't report their free space.
                return true;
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
