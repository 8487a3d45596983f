using System.Collections.Concurrent;
using Whale.Engine.Storage;

namespace Whale.Tests.Engine;

/// <summary>Tests that the log file contains all that an engineer needs to find a fault.</summary>
public sealed class LogTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-log").FullName;

    string FilePath => Path.Combine(folder, "log");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Returns a log whose messages are also written to the file.</summary>
    Log OpenLogWithFile()
    {
        var log = new Log();
        _ = new LogFile(FilePath, log); // subscribes to the log
        return log;
    }

    [Fact]
    public void The_log_file_counts_repeated_messages()
    {
        var log = OpenLogWithFile();
        for (var frame = 0; frame < 250; frame++)
        {
            log.Error("No picture.");
            log.Warning("No button.");
        }

        // The 1st, 10th and 100th of each message.
        var lines = File.ReadAllLines(FilePath);
        Assert.Equal(6, lines.Length);
        Assert.EndsWith("Error: No picture.", lines[0]);
        Assert.EndsWith("Warning: No button.", lines[1]);
        Assert.EndsWith("Error (10 times): No picture.", lines[2]);
        Assert.EndsWith("Warning (10 times): No button.", lines[3]);
    }

    [Fact]
    public void The_log_file_replaces_half_an_emoji()
    {
        var log = OpenLogWithFile();
        var halfEmoji = "🐳"[..1];
        log.Error($"No film called {halfEmoji}.");
        Assert.EndsWith("No film called \uFFFD.\n", File.ReadAllText(FilePath));
    }

    [Fact]
    public void The_log_file_stays_small()
    {
        const int megabyte = 1 << 20;
        var log = OpenLogWithFile();
        var longText = new string('.', 1000);
        for (var i = 0; i < 4000; i++) log.Info($"{i}{longText}");

        // The log keeps only the current file and the last full one, each with at most 1 MB.
        var totalLength = Directory.GetFiles(folder).Sum(file => new FileInfo(file).Length);
        Assert.InRange(totalLength, megabyte, 3 * megabyte);
    }

    [Fact]
    public void Exceptions_on_background_threads_are_logged()
    {
        var world = Play.Scene(_ => { }).World;
        var entries = new ConcurrentQueue<LogEntry>();
        world.Log.Written += entries.Enqueue;

        world.Log.Watch(Task.Run(() => throw new InvalidOperationException("No film.")));
        world.Sound.Play(new SoundClip("bell", length: 1, () => throw new InvalidOperationException("No bell.")));
        world.Sound.Mix(new float[100]); // requests the samples of the clip

        Assert.True(SpinWait.SpinUntil(() => entries.Count == 2, Play.Patience));
        Assert.Contains(entries, entry => entry.Level == LogLevel.Error && entry.Text.Contains("No film."));
        Assert.Contains(entries, entry => entry.Level == LogLevel.Error && entry.Text.Contains("No bell."));
    }
}
