using System.Collections.Concurrent;
using Whale.Engine.Storage;

namespace Whale.Kit;

/// <summary>Shows the last entries of the log. Its node has to be on a canvas.</summary>
sealed class LogView : Component
{
    /// <summary>At most this many entries are shown. An entry can have several lines.</summary>
    const int maxLogLines = 15;

    /// <summary>The entries to show, oldest first. The queue is thread-safe, because any thread may write to the log.</summary>
    readonly ConcurrentQueue<string> logBuffer = [];

    RoundedPanel panel = null!;
    Label debugText = null!;

    /// <summary>Adds an entry of the log. This also works while the view is hidden.</summary>
    public void Add(LogEntry entry)
    {
        var prefix = entry.Level switch
        {
            LogLevel.Error => "[错误]",
            LogLevel.Warning => "[警告]",
            _ => "[日志]",
        };
        // The stack trace of an exception would fill the screen. The log file contains it.
        var textWithoutStackTrace = entry.Text.Split("\n   at ")[0];
        logBuffer.Enqueue($"{prefix} {textWithoutStackTrace}");
        if (logBuffer.Count > maxLogLines) logBuffer.TryDequeue(out _);
    }

    protected override void OnCreate()
    {
        const float padding = 24;
        this.At(Anchor.BottomLeft);
        panel = Node.Add(new RoundedPanel { Color = Theme.Night.WithAlpha(0.85f) });
        debugText = Node.Add(new Label
        {
            FontSize = 26,
            Align = 0,
            MaxWidth = 1700,
            Padding = new(new(padding), new(padding)),
            HasMarkup = false, // An entry may contain a type such as List<int>.
        });
    }

    protected override void OnUpdate()
    {
        panel.IsEnabled = !logBuffer.IsEmpty;
        var text = string.Join('\n', logBuffer);
        debugText.Text = text.WithoutMissingCharacters(); // The label would log an error for each character that the font lacks.
    }
}
