namespace Whale.Engine.Storage;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogEntry(LogLevel Level, string Text);

/// <summary>
/// What the app has to say to whoever looks for a fault. Any thread may write, and all work beside the frames comes home through
/// <see cref="Watch"/>.
/// </summary>
public sealed class Log
{
    readonly Lock writeLock = new();

    /// <summary>Told of one line after the other.</summary>
    public event Action<LogEntry>? Written;

    public void Info(string text) => Write(LogLevel.Info, text);
    public void Warning(string text) => Write(LogLevel.Warning, text);
    public void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>Writes down why work beside the frames has failed, if it does: <c>Log.Watch(Task.Run(FindFilms))</c>.</summary>
    public T Watch<T>(T work) where T : Task
    {
        work.ContinueWith(failed => Error($"[Beside the frames] {failed.Exception!.GetBaseException()}"),
            CancellationToken.None, TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
        return work;
    }

    void Write(LogLevel level, string text)
    {
        lock (writeLock) Written?.Invoke(new(level, text));
    }
}
