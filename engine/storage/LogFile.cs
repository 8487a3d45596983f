using System.Globalization;
using System.Runtime.InteropServices;

namespace Whale.Engine.Storage;

/// <summary>Writes the log to a file, so that a family can send it to the developers.</summary>
public sealed class LogFile
{
    const long MaxLength = 1 << 20;

    readonly string path;
    readonly Dictionary<LogEntry, int> counts = [];

    public LogFile(string path, Log log)
    {
        this.path = path;
        log.Written += Write;
    }

    void Write(LogEntry entry)
    {
        var count = ++CollectionsMarshal.GetValueRefOrAddDefault(counts, entry, out _);
        if (!IsPowerOfTen(count)) return;
        var time = DateTime.Now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        var times = count == 1 ? "" : $" ({count} times)";
        try
        {
            if (File.Exists(path) && new FileInfo(path).Length > MaxLength)
            {
                File.Move(path, path + ".old", overwrite: true);
                counts.Clear();
            }
            File.AppendAllText(path, $"{time} {entry.Level}{times}: {entry.Text}\n");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The game goes on even if its log can't be written.
        }
    }

    static bool IsPowerOfTen(int count)
    {
        while (count % 10 == 0) count /= 10;
        return count == 1;
    }
}
