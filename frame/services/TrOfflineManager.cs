namespace Whale.Frame;

/// <summary>
/// The queue of uploads to the training server. An upload is stored here before it is sent, and removed when the server has accepted it. It
/// therefore survives a missing network and the end of the app. If the queue is full, the oldest upload is dropped.
/// </summary>
public sealed partial class TrOfflineManager : Singleton<TrOfflineManager>
{
    /// <summary>The secret that holds a second copy of the user.</summary>
    internal const string UserSetting = "OfflineUserData";

    const string QueueSetting = "pending_syncs";
    const int LongestQueue = 1000;

    List<PendingSync> queue = [];

    protected override void OnAwake() =>
        queue = [.. (Json.Read<PendingSyncList>(World.AppSettings.GetText(QueueSetting))?.syncs ?? []).OfType<PendingSync>()];

    /// <summary>Returns the signed-in user's uploads, with the oldest first.</summary>
    public List<PendingSync> GetPendingSyncs() => queue.FindAll(item => item.UserId == Users.Child);

    /// <summary>
    /// Adds an upload to the queue. The caller then saves the settings, so that the upload is stored together with the changes that belong
    /// to it. <see cref="StartSmartSync"/> sends it.
    /// </summary>
    public void SavePendingSync(string type, string data, int userId)
    {
        // The whale's growth is a total, so a new one replaces one that still waits.
        if (type == "growth") queue.RemoveAll(item => item.Type == type && item.UserId == userId);
        if (queue.Count >= LongestQueue) queue.RemoveAt(0);
        queue.Add(new PendingSync
        {
            Id = Guid.NewGuid().ToString(),
            Type = type,
            Data = data,
            UserId = userId,
        });
        StoreQueue();
    }

    void Remove(PendingSync item)
    {
        queue.Remove(item);
        StoreQueue();
        World.AppSettings.Save();
    }

    void StoreQueue() => World.AppSettings.Set(QueueSetting, Json.Write(new PendingSyncList { syncs = queue }));

    /// <summary>Saves a second copy of the signed-in user, for when the first can't be read.</summary>
    public void SaveOfflineUserData()
    {
        Users.Secrets.Set(UserSetting, Json.Write(Users.CurrentUser));
        Users.Secrets.Save();
    }
}
