using System.Diagnostics;

namespace Whale.Engine.Storage;

/// <summary>Writes files atomically: a reader finds either all of the old content or all of the new, even after a power cut.</summary>
public static class AtomicFile
{
    /// <summary>Longest wait for a virus scanner to close the old file. Windows can't replace an open file.</summary>
    static readonly TimeSpan ScanTimeout = TimeSpan.FromSeconds(0.5);

    static readonly TimeSpan RetryInterval = TimeSpan.FromMilliseconds(10);

    /// <summary>
    /// Whether the last wait was in vain. The next writes are then tried only once, without a wait, until one succeeds. The app would stand
    /// still during each wait.
    /// </summary>
    static bool hasTimedOut;

    /// <param name="isPrivate">Whether only the owner may open the file.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool isPrivate = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var newPath = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
        if (isPrivate && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;

        // If the new file can't even be created, there is nothing to delete.
        var stream = new FileStream(newPath, options);
        try
        {
            using (stream)
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            Replace(path, newPath);
        }
        catch
        {
            File.Delete(newPath); // A half-written file would only fill the disk.
            throw;
        }
    }

    /// <summary>
    /// Replaces the old file with the new one. On Windows, retries until the old file is closed or the wait takes too long.
    /// </summary>
    static void Replace(string path, string newPath)
    {
        var clock = Stopwatch.StartNew();
        while (true)
        {
            try
            {
                File.Move(newPath, path, overwrite: true);
                hasTimedOut = false;
                return;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // This stays true for the next writes, which then fail at their first attempt.
                if (clock.Elapsed > ScanTimeout) hasTimedOut = true;
                if (hasTimedOut || !OperatingSystem.IsWindows()) throw;
            }
            Thread.Sleep(RetryInterval);
        }
    }
}
