namespace Whale.Engine.Storage;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogEntry(LogLevel Level, string Text);

/// <summary>What the app has to say to whoever looks for a fault. Keeps the latest lines, and hands each on as it comes.</summary>
public sealed class Log
{
    const int Kept = 2000;

    readonly Queue<LogEntry> entries = new();

    public event Action<LogEntry>? Written;

    public IReadOnlyCollection<LogEntry> Entries => entries;

    public void Info(string text) => Write(LogLevel.Info, text);
    public void Warning(string text) => Write(LogLevel.Warning, text);
    public void Error(string text) => Write(LogLevel.Error, text);

    void Write(LogLevel level, string text)
    {
        var entry = new LogEntry(level, text);
        if (entries.Count == Kept) entries.Dequeue();
        entries.Enqueue(entry);
        Written?.Invoke(entry);
    }
}
