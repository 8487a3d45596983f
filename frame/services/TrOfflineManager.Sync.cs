namespace Whale.Frame;

/// <summary>Sends the uploads in the queue.</summary>
public sealed partial class TrOfflineManager
{
    /// <summary>Sending stops after this many failures in a row, until <see cref="StartSmartSync"/> is called again.</summary>
    const int MaxRetryCount = 3;

    const float RetryDelay = 1, UploadTimeout = 30;

    Coroutine? run;

    /// <summary>Sends all pending uploads of the signed-in user, one after another.</summary>
    public void StartSmartSync()
    {
        if (run is not { IsDone: false }) run = Run(SendAll());
    }

    IEnumerator<Wait> SendAll()
    {
        var hasRenewed = false;
        for (var failures = 0; failures < MaxRetryCount && NextToSend() is { } item;)
        {
            if (!Api.CanMakeRequest(Path(item)))
            {
                yield return Wait.RealSeconds(RetryDelay);
                continue;
            }
            Api.RecordRequest(Path(item));
            ServerRequest? request = null;
            var isReady = item.Type != "growth";
            var isSignInNew = hasRenewed && Server.HasSignedIn;
            if (!isReady) yield return Wait.For(Growth.FetchGrowth((fetch, hasWorked) => (request, isReady) = (fetch, hasWorked), isSignInNew));
            if (isReady && Fields(item) is { } fields) yield return request = Server.Post(Path(item), UploadTimeout, fields);

            if (isReady && request != null && IsAccepted(item, request))
            {
                Remove(item);
                failures = 0;
                continue;
            }
            // Don't log the server's response. It may contain the password, and families send their logs to others.
            Log.Warning($"[TrOfflineManager] 同步失败: {item.Type} {item.Data} {request?.Error}");
            if (request is { IsAnswered: true } && !hasRenewed)
            {
                hasRenewed = true;
                yield return Home.RenewSignIn(); // the server's session may have expired
                continue;
            }
            item.RetryCount++;
            failures++;
        }
    }

    /// <summary>
    /// Returns whether the server has accepted an upload. Depending on the upload's type, the response is JSON or any text.
    /// </summary>
    static bool IsAccepted(PendingSync item, ServerRequest request) => item.Type is "panel" or "reward"
        ? request.IsReceipt
        : request.Read<ApiResponse>() is { success: true };

    PendingSync? NextToSend() => GetPendingSyncs().OrderBy(item => item.RetryCount).ThenBy(item => item.Type != "growth").FirstOrDefault();

    static string Path(PendingSync item) => item.Type switch
    {
        "training" => "update_training.php",
        "panel" => "api/update_panel_usage.php",
        _ => "update_growth.php",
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
        "panel" when Json.Read<PanelUsage>(item.Data) is { } usage =>
            [("panel_key", usage.panel_key), ("add_minutes", usage.add_minutes), ("usage_date", usage.usage_date), ("request_id", item.Id)],
        // Sends the current total, because the pet whale may have grown on other devices since this upload was queued.
        "growth" => [("experience", Growth.Growth.experience), ("level", Growth.Growth.level), ("timestamp", TrTimeUtil.GetTimestamp())],
        "reward" when Json.Read<RewardReport>(item.Data) is { } reward =>
        [
            ("reward_date", reward.reward_date),
            ("reward_type", reward.reward_type),
            ("exp_amount", reward.exp_amount),
            ("timestamp", TrTimeUtil.GetTimestamp()),
        ],
        _ => null,
    };
}
