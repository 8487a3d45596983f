using System.Collections.Concurrent;
using Whale.Engine.Storage;

namespace Whale.Tests.Engine;

/// <summary>Tests that the log file contains all that an engineer needs to find a fault.</summary>
public sealed class LogTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-log").FullName;

    string FilePath => Path.Combine(folder, "log");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void The_log_file_counts_repeated_messages_and_stays_small()
    {
        var log = new Log();
        _ = new LogFile(FilePath, log);
        for (var frame = 0; frame < 250; frame++)
        {
            log.Error("No picture.");
            log.Warning("No button.");
        }
        string[] ends = ["Error: No picture.", "Warning: No button.", "Error (10 times): No picture.", "Warning (10 times): No button."];
        Assert.Equal(6, File.ReadAllLines(FilePath).Length);
        Assert.All(File.ReadLines(FilePath).Zip(ends), line => Assert.EndsWith(line.Second, line.First));

        for (var i = 0; i < 4000; i++) log.Info(i + new string('.', 1000));
        Assert.InRange(Directory.GetFiles(folder).Sum(file => new FileInfo(file).Length), 1 << 20, 3 << 20);
    }

    [Fact]
    public void Exceptions_on_background_threads_are_logged()
    {
        var world = Play.Scene(_ => { }).World;
        var told = new ConcurrentQueue<LogEntry>();
        world.Log.Written += told.Enqueue;
        world.Log.Watch(Task.Run(() => throw new InvalidOperationException("No film.")));
        world.Sound.Play(new SoundClip("bell", 1, () => throw new InvalidOperationException("No bell.")));
        world.Sound.Mix(new float[100]);
        Assert.True(SpinWait.SpinUntil(() => told.Count == 2, Play.Patience));
        foreach (var fault in (string[])["No film.", "No bell."])
            Assert.Contains(told, entry => entry.Level == LogLevel.Error && entry.Text.Contains(fault));
    }
}
