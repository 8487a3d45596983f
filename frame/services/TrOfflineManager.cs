namespace Whale.Frame;

/// <summary>
/// The queue of all that the server must be told. An upload is in it before it is sent and leaves it when the server has
/// accepted it, so neither a missing network nor the end of the app can lose one.
/// </summary>
public sealed partial class TrOfflineManager : Singleton<TrOfflineManager>
{
    /// <summary>The secret with the copy of the user.</summary>
    internal const string UserSetting = "OfflineUserData";

    const string QueueSetting = "pending_syncs";
    const int LongestQueue = 1000;

    List<PendingSync> queue = [];

    protected override void OnAwake() =>
        queue = [.. (Json.Read<PendingSyncList>(World.AppSettings.GetText(QueueSetting))?.syncs ?? []).OfType<PendingSync>()];

    /// <summary>What waits for the signed-in user, oldest first.</summary>
    public List<PendingSync> GetPendingSyncs() => queue.FindAll(item => item.UserId == Users.Child);

    /// <summary>
    /// Puts something into the queue. It lasts from the next save of the settings on, together with all else that this saves;
    /// then <see cref="StartSmartSync"/> sends it.
    /// </summary>
    public void SavePendingSync(string type, string data, int userId)
    {
        // The whale's growth is a total, so a newer one takes the place of one that waits.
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

    /// <summary>Another copy of the signed-in user, for when the first one can't be read.</summary>
    public void SaveOfflineUserData()
    {
        Users.Secrets.Set(UserSetting, Json.Write(Users.CurrentUser));
        Users.Secrets.Save();
    }
}
