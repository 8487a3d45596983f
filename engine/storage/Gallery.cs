using System.Globalization;

namespace Whale.Engine.Storage;

/// <summary>Saves the player's pictures as PNG files in the user's picture folder.</summary>
public sealed class Gallery(string folder, TimeProvider clock, Log log)
{
    /// <summary>Width of the saved pictures in pixels.</summary>
    const int Width = 2400;

    /// <summary>Saves a picture. Returns a message for the player that says where the file is, or that saving has failed.</summary>
    public string SaveAndDescribe(Art picture, string name)
    {
        var time = clock.GetLocalNow().ToString("yyyyMMdd_HHmmss", CultureInfo.InvariantCulture);
        var path = Path.Combine(folder, $"{name}_{time}.png");
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllBytes(path, picture.ToPng(Width));
            log.Info($"[Gallery] 图片已保存到本地: {path}");
            return "已存到“图片”"; // Chinese desktops show this name, even if the folder is called Pictures on the disk.
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Error($"[Gallery] 保存图片到本地文件失败: {error.Message}");
            return "保存失败";
        }
    }
}
