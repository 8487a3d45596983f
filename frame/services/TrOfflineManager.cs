namespace Whale.Frame;

/// <summary>
/// The queue of uploads to the training server. Each upload is saved until the server has accepted it, so it survives network failures and
/// restarts of the app. If the queue is full, the oldest upload is dropped.
/// </summary>
public sealed partial class TrOfflineManager : Singleton<TrOfflineManager>
{
    /// <summary>Name of the encrypted setting that contains a backup of the signed-in user's data.</summary>
    internal const string UserSetting = "OfflineUserData";

    const string QueueSetting = "pending_syncs";

    /// <summary>Maximum number of uploads in the queue, for all children together.</summary>
    const int MaxQueueLength = 1000;

    /// <summary>The uploads of all children on this computer, oldest first.</summary>
    List<PendingSync> queue = [];

    protected override void OnAwake()
    {
        var stored = Json.Read<PendingSyncList>(World.AppSettings.GetText(QueueSetting))?.syncs ?? [];
        // A damaged list may contain null.
        queue = [.. stored.OfType<PendingSync>()];
    }

    /// <summary>Returns the signed-in child's pending uploads, oldest first.</summary>
    public List<PendingSync> GetPendingSyncs() => queue.FindAll(item => item.UserId == Users.ChildId);

    /// <summary>
    /// Adds an upload to the queue. Despite the method's name, the queue is saved only when you save the settings afterwards. Then call
    /// <see cref="StartSmartSync"/> to send the upload.
    /// </summary>
    /// <param name="id">The upload's unique id. By default, it gets a new one.</param>
    public void SavePendingSync(string type, string data, int userId, string? id = null)
    {
        // The whale's growth is a total, so a new upload replaces one that is still in the queue.
        if (type == "growth") queue.RemoveAll(item => item.Type == type && item.UserId == userId);
        if (queue.Count >= MaxQueueLength) queue.RemoveAt(0);
        queue.Add(new PendingSync
        {
            Id = id ?? Guid.NewGuid().ToString(),
            Type = type,
            Data = data,
            UserId = userId,
        });
        UpdateQueueSetting();
    }

    /// <summary>Removes an upload that the server has accepted, and saves the queue.</summary>
    void Remove(PendingSync item)
    {
        queue.Remove(item);
        UpdateQueueSetting();
        World.AppSettings.Save();
    }

    /// <summary>Copies the queue into its setting. The caller has to save the settings.</summary>
    void UpdateQueueSetting() => World.AppSettings.Set(QueueSetting, Json.Write(new PendingSyncList { syncs = queue }));

    /// <summary>
    /// Saves a backup copy of the signed-in child's account, in case the original can't be read. The queue isn't affected.
    /// </summary>
    public void SaveOfflineUserData()
    {
        Users.Secrets.Set(UserSetting, Json.Write(Users.CurrentUser));
        Users.Secrets.Save();
    }
}
