namespace Whale.Engine.Storage;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogEntry(LogLevel Level, string Text);

/// <summary>
/// The app's log. Any thread may write to it. Wrap each background task in <see cref="Watch"/> so that its exception is logged.
/// </summary>
public sealed class Log
{
    readonly Lock writeLock = new();

    /// <summary>Raised for each entry, never by two threads at the same time.</summary>
    public event Action<LogEntry>? Written;

    public void Info(string text) => Write(LogLevel.Info, text);
    public void Warning(string text) => Write(LogLevel.Warning, text);
    public void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>Logs an exception that a node or a component has thrown.</summary>
    internal void Error(Entity source, Exception error) => Error($"[{source.GetType().Name}] {error}");

    /// <summary>Logs the exception if a background task fails, as in <c>Log.Watch(Task.Run(FindFilms))</c>. Returns the task.</summary>
    public T Watch<T>(T work) where T : Task
    {
        const TaskContinuationOptions onFailure = TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously;
        work.ContinueWith(LogException, CancellationToken.None, onFailure, TaskScheduler.Default);
        return work;

        void LogException(Task failedWork) => Error($"[Background task] {failedWork.Exception!.GetBaseException()}");
    }

    void Write(LogLevel level, string text)
    {
        lock (writeLock) Written?.Invoke(new(level, text));
    }
}
