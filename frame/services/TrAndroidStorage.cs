namespace Whale.Frame;

/// <summary>The frame's files beside its settings.</summary>
public static class TrAndroidStorage
{
    /// <summary>Bytes that have to be free, for the records and the whale of some days.</summary>
    const long LeastRoom = 1 << 20;

    static string Folder => World.Current!.Folder;

    /// <summary>Saves what waits, if anything does, and tells whether that was possible and more will be.</summary>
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
                return true; // Folders on other computers don't tell.
            }
        }
    }

    /// <summary>Deletes what was left half done. Folders keep theirs.</summary>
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
