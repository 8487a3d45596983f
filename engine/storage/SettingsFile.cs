using System.Text.Encodings.Web;
using System.Text.Json;

namespace Whale.Engine.Storage;

/// <summary>
/// Settings in a file of one save a line, each a JSON object of what it changed. A save is one short write, so that saving often
/// is cheap. A kill or a power cut can lose the last saves, but never a part of one. Each start writes the file anew, with a line for
/// each value, so that a damaged line takes no others along, and keeps a copy, which steps in for what is gone. A save does so too
/// once the file is twice as long as the last time.
/// </summary>
public sealed class SettingsFile(string path, Log log) : ISettingsFile
{
    /// <summary>No shorter file is worth writing anew before the next start.</summary>
    const long MinLengthToCompact = 4 << 20;

    static readonly JsonSerializerOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly string copy = path + ".copy";

    long lengthToCompact = MinLengthToCompact;

    /// <summary>Until then the file is open, and Windows lets nobody else read or replace it.</summary>
    Task flushed = Task.CompletedTask;

    public Dictionary<string, string> ReadAndCompact()
    {
        var values = new Dictionary<string, string>();
        var damaged = Apply(path, values);
        var isWhole = damaged == 0 && values.Count > 0;
        if (!isWhole)
        {
            values.Clear();
            Apply(copy, values);
            Apply(path, values);
            if (values.Count + damaged == 0) return values;
            log.Warning($"[Settings] {damaged} of the lines can't be read, all others hold. What is gone comes from {copy}, if that has it.");
            if (damaged > 0) File.Copy(path, path + ".damaged", overwrite: true);
        }
        byte[] lines = [.. values.SelectMany(value => Line(new Dictionary<string, string>([value])))];
        try
        {
            // The copy comes first: what it still had and the settings no longer said would come back with it.
            AtomicFile.Write(copy, lines);
            AtomicFile.Write(path, lines);
        }
        // To a torn file nothing could be added.
        catch (Exception error) when (isWhole && error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"[Settings] The file or its copy stays as it is: {error.Message}");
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

    /// <summary>After this the line survives the app's end; the disk gets it in the background.</summary>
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

    /// <summary>Does what the lines of a file say, if it is there, and returns how many can't be read.</summary>
    static int Apply(string file, Dictionary<string, string> values)
    {
        if (!File.Exists(file)) return 0;
        // An app that was closed a moment ago may still have it open.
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
