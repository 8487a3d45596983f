namespace Whale.Frame;

/// <summary>The frame's files beside its settings.</summary>
public static class TrAndroidStorage
{
    static string Folder => World.Current!.Folder;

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
