using System.Text.Encodings.Web;
using System.Text.Json;

namespace Whale.Engine.Storage;

/// <summary>
/// Stores settings in a file with one line of JSON for each save, so that a save only has to append a line. A later line replaces the
/// values of earlier ones.
/// </summary>
public sealed class SettingsFile(string path, Log log) : ISettingsFile
{
    /// <summary>Files of up to this many bytes are never compacted when saving.</summary>
    const long MinLengthToCompact = 4 << 20;

    /// <summary>Writes Chinese text as it is, instead of as escape sequences.</summary>
    static readonly JsonSerializerOptions ReadableText = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly string backupPath = path + ".copy";

    /// <summary>The file is compacted when it becomes longer than this many bytes.</summary>
    long lengthToCompact = MinLengthToCompact;

    /// <summary>
    /// Completes when all saves are on the disk and the file is closed. Wait for this before replacing the file, because Windows can't
    /// replace an open file.
    /// </summary>
    Task flushing = Task.CompletedTask;

    public bool IsMissing => !File.Exists(path);

    /// <summary>
    /// Reads all settings, and rewrites the file with one line for each value. If the file is damaged, restores lost values from the
    /// backup.
    /// </summary>
    public Dictionary<string, string> ReadAndCompact()
    {
        var values = new Dictionary<string, string>();
        var damagedLines = Read(path, values);
        var isIntact = damagedLines == 0 && values.Count > 0;
        if (!isIntact)
        {
            // The backup comes first, because the readable lines of the file are newer.
            values.Clear();
            Read(backupPath, values);
            Read(path, values);
            var isFirstStart = values.Count == 0 && damagedLines == 0;
            if (isFirstStart) return values;
            log.Warning($"[Settings] {path} is missing, empty or damaged ({damagedLines} unreadable lines). "
                + $"Lost values are restored from {backupPath}, if it has them.");
            if (damagedLines > 0) File.Copy(path, path + ".damaged", overwrite: true);
        }

        try
        {
            Rewrite(values);
        }
        // An intact file needn't be rewritten. If a damaged one can't be, the caller gets the exception.
        catch (Exception error) when (isIntact && error is (IOException or UnauthorizedAccessException))
        {
            log.Warning($"[Settings] The file or its copy can't be rewritten: {error.Message}");
        }
        lengthToCompact = Math.Max(MinLengthToCompact, 2 * new FileInfo(path).Length);
        return values;
    }

    /// <summary>Adds the values from a file, if the file exists. Returns the number of unreadable lines.</summary>
    static int Read(string file, Dictionary<string, string> values)
    {
        if (!File.Exists(file)) return 0;
        // An app that was closed a moment ago may still have the file open.
        using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        using var reader = new StreamReader(stream);
        var lines = reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var damagedLines = 0;
        foreach (var line in lines)
        {
            if (!TryReadLine(line, values)) damagedLines++;
        }
        return damagedLines;
    }

    static bool TryReadLine(string line, Dictionary<string, string> values)
    {
        try
        {
            var changes = JsonSerializer.Deserialize<Dictionary<string, string?>>(line) ?? [];
            MemorySettings.Apply(changes, values);
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    void Rewrite(Dictionary<string, string> values)
    {
        // With a line for each value, a damaged line loses only one of them.
        var lines = values.Select(keyAndValue => ToLine(new Dictionary<string, string>([keyAndValue])));
        byte[] content = [.. lines.SelectMany(line => line)];
        // Write the backup first, so that it is never older than the file. An old backup could restore values that were deleted since then.
        AtomicFile.Write(backupPath, content);
        AtomicFile.Write(path, content);
    }

    public bool Write(IReadOnlyDictionary<string, string?> changes)
    {
        try
        {
            var length = Append(ToLine(changes));
            if (length > lengthToCompact)
            {
                // Unlike Wait, WaitAny doesn't throw if the task has failed. The log already contains that exception.
                Task.WaitAny(flushing);
                ReadAndCompact();
            }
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
        var previousLength = file.Length;
        try
        {
            file.Write(line);
        }
        catch
        {
            // Removes the part of the line that was written, for example before the disk was full.
            using (file) file.SetLength(previousLength);
            throw;
        }
        // Flushes the file after those of earlier saves. Watch logs an exception.
        var flushingThisFile = flushing.ContinueWith(_ => FlushAndClose(file), TaskScheduler.Default);
        flushing = log.Watch(flushingThisFile);
        return previousLength + line.Length;
    }

    static void FlushAndClose(FileStream file)
    {
        using (file) file.Flush(flushToDisk: true);
    }

    static byte[] ToLine<T>(IReadOnlyDictionary<string, T> values)
    {
        var json = JsonSerializer.SerializeToUtf8Bytes(values, ReadableText);
        return [.. json, (byte)'\n'];
    }
}
