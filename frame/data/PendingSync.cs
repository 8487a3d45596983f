namespace Whale.Frame;

/// <summary>An upload that waits in the queue until the server has accepted it.</summary>
public sealed class PendingSync
{
    /// <summary>Unique id that lets the server detect repeated uploads.</summary>
    public string Id = "";

    /// <summary>
    /// Kind of upload: "training" for the minutes in a game, "panel" for the minutes in a category, "reward" for a daily reward, or
    /// "growth" for the pet whale's experience.
    /// </summary>
    public string Type = "";

    /// <summary>The uploaded data as JSON.</summary>
    public string Data = "";

    /// <summary>Number of failed attempts to send the upload.</summary>
    public int RetryCount;

    /// <summary>The child to whom the upload belongs. The upload is sent only while this child is signed in.</summary>
    public int UserId;
}

/// <summary>The upload queue as it is stored, with the oldest upload first.</summary>
sealed class PendingSyncList
{
    public List<PendingSync> syncs = [];
}
