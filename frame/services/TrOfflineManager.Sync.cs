namespace Whale.Frame;

/// <summary>Sending what waits in the queue.</summary>
public sealed partial class TrOfflineManager
{
    const int MaxRetryCount = 3, BatchSize = 5;
    const float UploadTimeout = 30;

    Routine? run;

    /// <summary>Whether something waits that hasn't failed too often.</summary>
    public bool ShouldPerformSync => GetPendingSyncs().Exists(item => item.RetryCount < MaxRetryCount);

    /// <summary>Sends one item now, in up to three tries. If all fail it waits for the next run.</summary>
    public void Send(PendingSync item) => Run(SendWithRetries(item));

    /// <summary>Sends all that waits for the signed-in user, unless that is going on already.</summary>
    public void StartSmartSync()
    {
        if (run is not { IsDone: false }) run = Run(SendAll());
    }

    /// <summary>Sends all that waits, also what was given up: the app has just started, somebody signed in or the network is back.</summary>
    public void SyncPendingRecords()
    {
        foreach (var item in GetPendingSyncs()) item.RetryCount = 0;
        StartSmartSync();
    }

    IEnumerator<Wait> SendWithRetries(PendingSync item)
    {
        for (var attempt = 1; attempt <= MaxRetryCount && queue.Contains(item); attempt++)
        {
            if (attempt > 1) yield return Wait.RealSeconds(1);
            yield return Wait.For(Upload(item));
        }
    }

    /// <summary>The whale first, then the rest; a few at a time, with pauses that spare the server.</summary>
    IEnumerator<Wait> SendAll()
    {
        var waiting = GetPendingSyncs().Where(item => item.RetryCount < MaxRetryCount).OrderBy(item => item.Type != "growth");
        foreach (var kind in waiting.GroupBy(item => item.Type).ToList())
        {
            if (!Api.CanMakeRequest(Path(kind.Key))) continue;
            foreach (var batch in kind.Chunk(BatchSize))
            {
                foreach (var item in batch)
                {
                    yield return Wait.For(Upload(item));
                    if (queue.Contains(item))
                    {
                        item.RetryCount++;
                        break;
                    }
                    yield return Wait.RealSeconds(0.5f);
                }
                yield return Wait.RealSeconds(2);
            }
        }
        CleanOldRecords();
    }

    /// <summary>One try. The item leaves the queue when the server has accepted it as it is now.</summary>
    IEnumerator<Wait> Upload(PendingSync item)
    {
        if (item.IsSyncing || !GetPendingSyncs().Contains(item)) yield break;
        if (Fields(item) is not { } fields)
        {
            Log.Warning($"[TrOfflineManager] 未知的同步类型: {item.Type} {item.Data}");
            yield break;
        }
        var sent = item.Data;
        item.IsSyncing = true;
        Api.RecordRequest(Path(item.Type));
        var request = Server.Post(Path(item.Type), UploadTimeout, fields);
        yield return request;

        item.IsSyncing = false;
        if (request.Read<ApiResponse>() is { success: true } && item.Data == sent) RemovePendingSync(item);
    }

    static string Path(string type) => type switch
    {
        "training" => "update_training.php",
        "growth" => "update_growth.php",
        _ => "api/update_panel_usage.php",
    };

    static (string, object)[]? Fields(PendingSync item) => item.Type switch
    {
        "training" when Json.Read<TrainingRecord>(item.Data) is { } record =>
        [
            ("request_id", item.Id),
            ("training_date", record.TrainingDateStr),
            ("project_name", record.ProjectName),
            ("training_type", record.TrainingType),
            ("total_minutes", record.Duration),
            ("timestamp", TrTimeUtil.GetTimestamp()),
        ],
        "growth" when Json.Read<GrowthData>(item.Data) is { } growth =>
            [("experience", growth.experience), ("level", growth.level), ("timestamp", TrTimeUtil.GetTimestamp())],
        "panel" when Json.Read<PanelUsage>(item.Data) is { } usage =>
            [("panel_key", usage.panel_key), ("add_minutes", usage.add_minutes), ("request_id", item.Id)],
        _ => null,
    };
}
