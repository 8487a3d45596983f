namespace Whale.Frame;

/// <summary>An upload that waits in the queue until the server has accepted it.</summary>
public sealed class PendingSync
{
    /// <summary>Sent with every attempt, so that the server counts the upload only once.</summary>
    public string Id = "";

    /// <summary>"training", "panel", "reward" or "growth".</summary>
    public string Type = "";

    /// <summary>The uploaded record as JSON.</summary>
    public string Data = "";

    /// <summary>Number of failed attempts.</summary>
    public int RetryCount;

    /// <summary>The child to whom the upload belongs. It is sent only while they are signed in.</summary>
    public int UserId;
}

/// <summary>The queue as it is stored, with the oldest upload first.</summary>
sealed class PendingSyncList
{
    public List<PendingSync> syncs = [];
}
