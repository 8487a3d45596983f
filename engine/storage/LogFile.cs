using System.Globalization;
using System.Text;

namespace Whale.Engine.Storage;

/// <summary>
/// Writes the log to a file, so that a family can send it to the developers. Of a message that repeats, only the 1st, 10th, 100th and so on
/// are written.
/// </summary>
public sealed class LogFile
{
    /// <summary>When the file is longer than this many bytes, a new one begins. Only the last full one is kept.</summary>
    const long MaxLength = 1 << 20;

    /// <summary>Writes a replacement character instead of half an emoji, for which the default encoding would throw an exception.</summary>
    static readonly UTF8Encoding Encoding = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: false);

    readonly string path;

    /// <summary>How often each entry was logged.</summary>
    readonly Dictionary<LogEntry, int> counts = [];

    public LogFile(string path, Log log)
    {
        this.path = path;
        log.Written += Write;
    }

    void Write(LogEntry entry)
    {
        var count = counts.GetValueOrDefault(entry) + 1;
        counts[entry] = count;
        if (!IsPowerOfTen(count)) return;

        var time = DateTime.Now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        var repetitions = count == 1 ? "" : $" ({count} times)";
        var line = $"{time} {entry.Level}{repetitions}: {entry.Text}\n";
        try
        {
            if (File.Exists(path) && new FileInfo(path).Length > MaxLength) BeginNewFile();
            File.AppendAllText(path, line, Encoding);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The game goes on even if its log can't be written.
        }
    }

    static bool IsPowerOfTen(int number)
    {
        while (number % 10 == 0) number /= 10;
        return number == 1;
    }

    void BeginNewFile()
    {
        File.Move(path, path + ".old", overwrite: true);
        // The new file should contain each message again.
        counts.Clear();
    }
}
