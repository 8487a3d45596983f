using System.Globalization;

namespace Whale.Media.Film;

static class FileSize
{
    static readonly string[] Units = ["B", "KB", "MB", "GB"];

    /// <summary>Such as "1.5 KB".</summary>
    /// <param name="format">Of all numbers but those of single bytes.</param>
    public static string Text(long bytes, string format)
    {
        var (size, unit) = ((double)bytes, 0);
        for (; size >= 1024 && unit < Units.Length - 1; unit++) size /= 1024;
        return $"{size.ToString(unit == 0 ? "0" : format, CultureInfo.InvariantCulture)} {Units[unit]}";
    }
}
