namespace Whale.Frame;

/// <summary>Something that the server must be told. It waits in the queue until the server has accepted it.</summary>
public sealed class PendingSync
{
    /// <summary>Goes along with every try, so that the server takes it once however often it arrives.</summary>
    public string Id = "";

    /// <summary>"training", "panel", "reward" or "growth".</summary>
    public string Type = "";

    /// <summary>The record as JSON text.</summary>
    public string Data = "";

    /// <summary>How often it failed.</summary>
    public int RetryCount;

    /// <summary>Only this user's sign-in may send it.</summary>
    public int UserId;
}

/// <summary>The stored form of the queue, oldest first.</summary>
sealed class PendingSyncList
{
    public List<PendingSync> syncs = [];
}
