namespace Whale.Frame;

/// <summary>
/// The queue of all that the server must be told. An upload is in it before it is sent and leaves it when the server has
/// accepted it, so neither a missing network nor the end of the app can lose one.
/// </summary>
public sealed partial class TrOfflineManager : FrameService<TrOfflineManager>
{
    const string QueueSetting = "pending_syncs", UserSetting = "OfflineUserData";
    const int LongestQueue = 1000, OldestDays = 60;

    List<PendingSync> queue = [];

    protected override void OnAwake()
    {
        queue = Json.Read<PendingSyncList>(Settings.GetText(QueueSetting))?.syncs ?? [];
        foreach (var item in queue) item.IsSyncing = false;
    }

    /// <summary>What waits for the signed-in user, oldest first.</summary>
    public List<PendingSync> GetPendingSyncs() => queue.FindAll(item => item.UserId == Users.CurrentUser?.id);

    /// <summary>Puts something into the queue. It lasts from the next save of the settings on, together with what else that saves.</summary>
    public PendingSync SavePendingSync(string type, string data, int userId)
    {
        // The whale's growth is a total, so a newer one takes the place of one that waits.
        var item = type == "growth" ? queue.Find(one => one.Type == type && one.UserId == userId) : null;
        if (item == null)
        {
            item = new PendingSync { Id = Guid.NewGuid().ToString(), Type = type, UserId = userId };
            if (queue.Count >= LongestQueue) queue.RemoveAt(0);
            queue.Add(item);
        }
        item.Data = data;
        item.Timestamp = TrTimeUtil.GetTimestamp();
        item.RetryCount = 0;
        StoreQueue();
        return item;
    }

    public void RemovePendingSync(PendingSync item)
    {
        queue.Remove(item);
        StoreQueue();
        Settings.Save();
    }

    /// <summary>Gives up what is too old to matter.</summary>
    public void CleanOldRecords()
    {
        var oldest = TrTimeUtil.GetTimestamp() - (long)TimeSpan.FromDays(OldestDays).TotalMilliseconds;
        if (queue.RemoveAll(item => item.Timestamp < oldest) > 0) StoreQueue();
        Training.CleanOldRecords();
        Settings.Save();
    }

    /// <summary>A copy of the signed-in user, among the secrets.</summary>
    public void SaveOfflineUserData()
    {
        Users.Secrets.Set(UserSetting, Json.Write(Users.CurrentUser));
        Users.Secrets.Save();
    }

    public UserData? GetOfflineUserData() => Json.Read<UserData>(Users.Secrets.GetText(UserSetting)) is { id: > 0 } user ? user : null;

    void StoreQueue() => Settings.Set(QueueSetting, Json.Write(new PendingSyncList { syncs = queue }));
}
