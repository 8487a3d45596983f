using System.Diagnostics;

namespace Whale.Engine.Storage;

/// <summary>Writes files atomically: a reader finds either all of the old content or all of the new, even after a power cut.</summary>
public static class AtomicFile
{
    /// <summary>Longest wait for a virus scanner to close the old file. Windows can't replace an open file.</summary>
    static readonly TimeSpan ScanTimeout = TimeSpan.FromSeconds(0.5);

    /// <summary>
    /// Whether the last wait was in vain. Until a write succeeds, the next ones fail at once, because the app stands still during a wait.
    /// </summary>
    static bool hasTimedOut;

    /// <param name="isPrivate">Whether only the owner may open the file.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool isPrivate = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var fresh = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
        if (isPrivate && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        var stream = new FileStream(fresh, options);
        try
        {
            using (stream)
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            Replace(path, fresh);
        }
        catch
        {
            File.Delete(fresh); // A half-written file would only fill the disk.
            throw;
        }
    }

    static void Replace(string path, string fresh)
    {
        for (var clock = Stopwatch.StartNew(); ; Thread.Sleep(10))
            try
            {
                File.Move(fresh, path, overwrite: true);
                hasTimedOut = false;
                return;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                hasTimedOut |= clock.Elapsed > ScanTimeout;
                if (hasTimedOut || !OperatingSystem.IsWindows()) throw;
            }
    }
}
