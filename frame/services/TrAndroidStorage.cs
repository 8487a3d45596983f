using System.Globalization;

namespace Whale.Frame;

/// <summary>The frame's files beside its settings.</summary>
public static class TrAndroidStorage
{
    const int PictureWidth = 2400;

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

    /// <summary>Puts a picture among the app's pictures, for the player to find.</summary>
    public static bool SaveImageToGallery(Art picture, string fileName)
    {
        var time = TrTimeUtil.GetLocalTime().ToString("yyyyMMdd_HHmmss", CultureInfo.InvariantCulture);
        var path = Path.Combine(Folder, "Pictures", $"{fileName}_{time}.png");
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, picture.ToPng(PictureWidth));
            World.Current!.Log.Info($"[TrAndroidStorage] 图片已保存到本地: {path}");
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            World.Current!.Log.Error($"[TrAndroidStorage] 保存图片到本地文件失败: {error.Message}");
            return false;
        }
    }
}
