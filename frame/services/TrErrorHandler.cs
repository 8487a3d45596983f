namespace Whale.Frame;

/// <summary>What kind of trouble a line of the log is about.</summary>
public enum ErrorType { System, Network, Data, UI, Game }

/// <summary>The frame's lines in the log, for those who have no log of their own, and a net under steps that may fail.</summary>
public static class TrErrorHandler
{
    public static void LogError(string context, string message) => World.Current?.Log.Error($"[{context}] {message}");

    public static void LogError(ErrorType type, string message, Exception error) =>
        World.Current?.Log.Error($"[{type}] {message}\n异常详情: {error}");

    public static void LogWarning(string context, string message) => World.Current?.Log.Warning($"[{context}] {message}");
}
