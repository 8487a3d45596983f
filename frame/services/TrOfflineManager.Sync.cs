namespace Whale.Frame;

/// <summary>Sends the uploads in the queue.</summary>
public sealed partial class TrOfflineManager
{
    /// <summary>
    /// Sending stops after this many failures in a row of any uploads, until <see cref="StartSmartSync"/> is called again.
    /// </summary>
    const int MaxFailuresInRow = 3;

    /// <summary>Seconds from an attempt that has failed, or would exceed the rate limits, to the next one.</summary>
    const float RetryDelay = 1;

    const float UploadTimeout = 30;

    /// <summary>Most responses arrive within this many seconds.</summary>
    const float UsualResponseTime = 1;

    /// <summary>Maximum number of seconds that a child who signs in waits for the uploads of the last child.</summary>
    const float MaxWaitOfNextChild = 5;

    /// <summary>The latest run of <see cref="SendAll"/>. It may have ended.</summary>
    Coroutine? sending;

    int failuresInRow;

    /// <summary>Time at which the latest upload was sent.</summary>
    double latestUploadTime = double.NegativeInfinity;

    /// <summary>Whether the window was closed. The app then continues for only a few seconds.</summary>
    bool isClosing;

    /// <summary>Whether another child is signing in, and waits for the uploads of the last child.</summary>
    bool isNextChildWaiting;

    /// <summary>Whether there is no time for the pauses that the rate limits demand between uploads.</summary>
    bool IsInHurry => isClosing || isNextChildWaiting;

    bool IsSending => sending is { IsDone: false };

    /// <summary>
    /// Whether uploads have to reach the server before the app ends or another child signs in, because some schools restore all files of
    /// their computers each night. Uploads to the embedded server aren't urgent, because they never leave this computer.
    /// </summary>
    static bool AreUploadsUrgent => !Api.UsesEmbeddedServer;

    /// <summary>
    /// Lets the app finish its uploads before it ends, if they are urgent. Rewards always are, because parents may raise the day's target
    /// before the next start.
    /// </summary>
    protected override bool HasUnfinishedWork => PetWhale.IsCheckingReward || (IsSending && AreUploadsUrgent);

    /// <summary>Call this when the window was closed. Then queue the last uploads, and call <see cref="StartSmartSync"/>.</summary>
    internal void PrepareToClose()
    {
        isClosing = true;
        Run(RepeatLostUpload());
    }

    /// <summary>Sends all pending uploads of the signed-in user, one after another.</summary>
    public void StartSmartSync()
    {
        if (!IsSending) sending = Run(SendAll());
    }

    /// <summary>
    /// If uploads are urgent, sends those of the last child before another child replaces their sign-in. Afterwards, they would have to
    /// wait until the last child returns.
    /// </summary>
    internal IEnumerator<Wait> SendBeforeNextChild()
    {
        if (!AreUploadsUrgent) yield break;
        isNextChildWaiting = true;
        Run(RepeatLostUpload());
        StartSmartSync();
        var deadline = Time.RealNow + MaxWaitOfNextChild;
        yield return Wait.While(() => IsSending && Time.RealNow < deadline);
        isNextChildWaiting = false;
    }

    /// <summary>
    /// Repeats an upload without a response. If the Wi-Fi failed, this response may never arrive. But an upload that was sent just now isn't
    /// repeated until its response is late, because some servers would count its minutes twice.
    /// </summary>
    IEnumerator<Wait> RepeatLostUpload()
    {
        failuresInRow = 0; // Otherwise, sending could stop before the last uploads were tried.
        var sendTime = latestUploadTime;
        yield return Wait.While(() => Time.RealNow - sendTime < UsualResponseTime);
        // The next upload is sent only after the response to this one.
        var isResponseMissing = IsSending && latestUploadTime == sendTime;
        if (!isResponseMissing) yield break;
        sending!.Stop();
        StartSmartSync();
    }

    /// <summary>
    /// Sends the user's uploads until none is left, or too many have failed in a row. At the first refusal, signs the child in again, because
    /// the server's session may have expired, and repeats the upload.
    /// </summary>
    IEnumerator<Wait> SendAll()
    {
        failuresInRow = 0;
        var hasRenewedSignIn = false;
        while (failuresInRow < MaxFailuresInRow && NextToSend() is { } item)
        {
            var apiPath = ApiPathOf(item);
            var canSend = IsInHurry ? Api.IsBelowUploadLimits : Api.CanMakeRequest(apiPath);
            if (!canSend)
            {
                yield return Wait.RealSeconds(RetryDelay);
                continue;
            }
            Api.RecordRequest(apiPath);
            var attemptTime = Time.RealNow;

            ServerRequest? failedRequest = null;
            if (item.Type == "growth")
            {
                // The upload replaces the server's total, so first adds what the child has earned on other devices.
                var experienceAtSignIn = hasRenewedSignIn ? Server.ExperienceAtSignIn : null;
                yield return Wait.For(PetWhale.FetchGrowth(onFailure: fetch => failedRequest = fetch, experienceAtSignIn));
            }

            // An upload with damaged data has no fields. It counts as a failure.
            if (failedRequest == null && Fields(item) is { } fields)
            {
                latestUploadTime = Time.RealNow;
                var upload = Server.Post(apiPath, UploadTimeout, fields);
                yield return upload;
                if (IsAccepted(item, upload))
                {
                    Remove(item);
                    failuresInRow = 0;
                    continue;
                }
                failedRequest = upload;
            }

            if (failedRequest is { IsAnswered: true } && !hasRenewedSignIn)
            {
                hasRenewedSignIn = true;
                yield return Home.RenewSignIn();
                continue;
            }
            // Don't log the server's response. It may contain the password, and families send their logs to others.
            Log.Warning($"[TrOfflineManager] 同步失败: {item.Type} {item.Data} {failedRequest?.Error}");
            item.RetryCount++;
            failuresInRow++;
            // In a hurry, the rate limits don't separate the attempts. But a server that is too busy needs a moment.
            var isLastAttempt = failuresInRow == MaxFailuresInRow;
            if (IsInHurry && !isLastAttempt) yield return Wait.While(() => Time.RealNow - attemptTime < RetryDelay);
        }
    }

    /// <summary>
    /// Returns whether the server has accepted an upload. Depending on the upload's type, the response is JSON or any text.
    /// </summary>
    static bool IsAccepted(PendingSync item, ServerRequest request) => item.Type is "panel" or "reward"
        ? request.ConfirmsUpload
        : request.Read<ApiResponse>() is { success: true };

    /// <summary>
    /// Returns the upload with the fewest failures, so that a bad one doesn't block the others. If there are several, the whale's growth
    /// comes first, and then the oldest. In a hurry, the growth comes last, because the minutes are more important. The queue is sorted by
    /// age already, and sorting it by other criteria keeps this order.
    /// </summary>
    PendingSync? NextToSend()
    {
        var uploads = GetPendingSyncs().OrderBy(item => item.RetryCount);
        var sortedUploads = IsInHurry
            ? uploads.ThenBy(item => item.Type == "growth")
            : uploads.ThenByDescending(item => item.Type == "growth");
        return sortedUploads.FirstOrDefault();
    }

    static string ApiPathOf(PendingSync item) => item.Type switch
    {
        "training" => "update_training.php",
        "panel" => "api/update_panel_usage.php",
        _ => "update_growth.php", // for "growth" and "reward"
    };

    /// <summary>Returns the fields of the request, or null if the upload's data can't be read.</summary>
    static (string, object)[]? Fields(PendingSync item) => item.Type switch
    {
        "training" when Json.Read<TrainingRecord>(item.Data) is { } record =>
        [
            ("request_id", item.Id),
            ("training_date", record.TrainingDateStr),
            ("project_name", record.ProjectName),
            ("training_type", record.TrainingType),
            ("total_minutes", record.Duration), // only the new minutes, which the server adds to its total
            ("timestamp", TrTimeUtil.GetTimestamp()),
        ],
        "panel" when Json.Read<PanelUsage>(item.Data) is { } usage =>
        [
            ("panel_key", usage.panel_key),
            ("add_minutes", usage.add_minutes),
            ("usage_date", usage.usage_date),
            ("request_id", item.Id),
        ],
        // Sends the current total, because the pet whale may have grown on other devices since this upload was queued.
        "growth" =>
        [
            ("experience", PetWhale.Growth.experience),
            ("level", PetWhale.Growth.level),
            ("timestamp", TrTimeUtil.GetTimestamp()),
        ],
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
