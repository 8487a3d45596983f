using System.Text.Encodings.Web;
using System.Text.Json;

namespace Whale.Engine.Storage;

/// <summary>Stores settings in a file with one line of JSON for each save, so that a save only has to append a line.</summary>
public sealed class SettingsFile(string path, Log log) : ISettingsFile
{
    /// <summary>Files of up to this many bytes are never compacted when saving.</summary>
    const long MinLengthToCompact = 4 << 20;

    static readonly JsonSerializerOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly string backup = path + ".copy";

    long lengthToCompact = MinLengthToCompact;

    /// <summary>
    /// Completes when all saves are on the disk and the file is closed. Wait for this before replacing the file, because Windows can't
    /// replace an open file.
    /// </summary>
    Task flushed = Task.CompletedTask;

    public Dictionary<string, string> ReadAndCompact()
    {
        var values = new Dictionary<string, string>();
        var damaged = Apply(path, values);
        var isWhole = damaged == 0 && values.Count > 0;
        if (!isWhole)
        {
            values.Clear();
            Apply(backup, values);
            Apply(path, values);
            if (values.Count + damaged == 0) return values;
            log.Warning($"[Settings] {path} is missing, empty or damaged ({damaged} unreadable lines). Lost values are restored from {backup}, if it has them.");
            if (damaged > 0) File.Copy(path, path + ".damaged", overwrite: true);
        }
        byte[] lines = [.. values.SelectMany(value => Line(new Dictionary<string, string>([value])))];
        try
        {
            // Write the backup first, so that it is never older than the file. An old backup could restore values that were deleted since
            // then.
            AtomicFile.Write(backup, lines);
            AtomicFile.Write(path, lines);
        }
        // If the file is intact, the app can continue without rewriting it.
        catch (Exception error) when (isWhole && error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"[Settings] The file or its copy can't be rewritten: {error.Message}");
        }
        lengthToCompact = Math.Max(MinLengthToCompact, 2 * new FileInfo(path).Length);
        return values;
    }

    public bool Write(IReadOnlyDictionary<string, string?> changes)
    {
        try
        {
            if (Append(Line(changes)) <= lengthToCompact) return true;
            Task.WaitAny(flushed);
            ReadAndCompact();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"[Settings] The settings can't be saved: {error.Message}");
            return false;
        }
    }

    /// <summary>
    /// Adds a line to the file and returns the new length. The line then survives a crash of the app. It is written to the disk in the
    /// background, so a power cut can still lose it.
    /// </summary>
    long Append(byte[] line)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var file = new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
        var length = file.Length;
        try
        {
            file.Write(line);
        }
        catch
        {
            using (file) file.SetLength(length);
            throw;
        }
        flushed = log.Watch(flushed.ContinueWith(_ =>
        {
            using (file) file.Flush(flushToDisk: true);
        }, TaskScheduler.Default));
        return length + line.Length;
    }

    /// <summary>Updates the values from a file, if the file exists. Returns the number of invalid lines.</summary>
    static int Apply(string file, Dictionary<string, string> values)
    {
        if (!File.Exists(file)) return 0;
        // An app that was closed a moment ago may still have the file open.
        using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Count(save => !ApplySave(save, values));
    }

    static bool ApplySave(string save, Dictionary<string, string> values)
    {
        try
        {
            MemorySettings.Apply(JsonSerializer.Deserialize<Dictionary<string, string?>>(save) ?? [], values);
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    static byte[] Line<T>(IReadOnlyDictionary<string, T> values) => [.. JsonSerializer.SerializeToUtf8Bytes(values, Readable), (byte)'\n'];
}
