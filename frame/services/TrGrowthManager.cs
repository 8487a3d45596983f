using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>
/// Makes the child's pet whale grow. Each day, the child earns experience for signing in and for reaching the training target.
/// </summary>
public sealed partial class TrGrowthManager : Singleton<TrGrowthManager>
{
    const string ExperienceSetting = "LocalExperience";

    /// <summary>Setting that stores the experience earned since the last fetch from the server.</summary>
    const string EarnedSetting = "ExperienceSinceFetch";

    const float FetchTimeout = 30;

    public GrowthData Growth { get; private set; } = GrowthData.Of(0);

    /// <summary>Raised with the earned experience and the new total.</summary>
    public event Action<int, int>? OnExperienceGained;

    /// <summary>Raised with the old and the new level.</summary>
    public event Action<int, int>? OnLevelChanged;

    /// <summary>The signed-in child's settings, which store experience and rewards.</summary>
    Settings Own => Of(Users.Child ?? 0);

    Settings Of(int child) => World.AppSettings.ForGame(child, typeof(TrGrowthManager).Namespace!);

    /// <summary>Deletes a whale that belongs to no child, so that the next child to sign in doesn't get it.</summary>
    protected override void OnAwake()
    {
        if (Users.Child != null) return;
        foreach (var key in (string[])[ExperienceSetting, LoginReward.DateSetting, TrainingReward.DateSetting]) Own.Delete(key);
    }

    protected override void OnStart() => LoadExperience();

    /// <summary>
    /// Loads the whale of a child who has just signed in, and then adds the experience that they have earned on other devices.
    /// </summary>
    public void OnUserLogin()
    {
        LoadExperience();
        Run(FetchGrowth());
    }

    /// <summary>Stores a child's experience, unless this device already has a value for this child.</summary>
    internal void Remember(int child, int experience)
    {
        if (!Of(child).Has(ExperienceSetting)) Of(child).Set(ExperienceSetting, Json.Write(GrowthData.Of(experience)));
    }

    public void AddExperience(int earned)
    {
        var before = Growth;
        var after = GrowthData.Of(before.experience + earned);
        Own.Set(EarnedSetting, Own.GetInt(EarnedSetting) + earned);
        Uploads.SavePendingSync("growth", Json.Write(after), Users.Child!.Value);
        SetGrowth(after);
        Uploads.StartSmartSync();

        if (Growth.level > before.level) OnLevelChanged?.Invoke(before.level, Growth.level);
        OnExperienceGained?.Invoke(earned, Growth.experience);
    }

    void LoadExperience()
    {
        if (Users.CurrentUser is not { } user) return;
        var known = Json.Read<GrowthData>(Own.GetText(ExperienceSetting))?.experience ?? 0;
        SetGrowth(GrowthData.Of(Math.Max(Math.Max(known, user.Experience), OwedExperience)));
    }

    /// <summary>Updates the whale's total experience from the server.</summary>
    /// <param name="callback">Invoked with the request, and whether the total is now up to date.</param>
    /// <param name="isSignInNew">
    /// Whether the child has just signed in again. If the server then still refuses, it has no total for this child yet.
    /// </param>
    internal IEnumerator<Wait> FetchGrowth(Action<ServerRequest, bool>? callback = null, bool isSignInNew = false)
    {
        var (child, before, isOwed) = (Users.Child, Growth, OwedExperience > 0);
        var request = Server.Post("get_user_growth.php", FetchTimeout);
        yield return request;
        var answer = request.Read<GrowthResponse>();
        var hasNoTotal = request.Read<EmptyResponse>() is { success: true, IsEmpty: true } || isSignInNew && answer is { success: false };
        var hasWorked = Users.Child == child && (hasNoTotal || answer is { success: true });
        if (hasWorked)
        {
            var known = hasNoTotal ? 0 : answer?.data?.experience ?? 0;
            // If the server may not have the latest experience yet, the whale keeps at least its current experience.
            var least = known == 0 || isOwed || Growth != before || Api.IsEmbedded ? Growth.experience : 0;
            var total = Math.Max(known + Own.GetInt(EarnedSetting), least);
            Own.Delete(EarnedSetting);
            SetGrowth(GrowthData.Of(total));
        }
        callback?.Invoke(request, hasWorked);
    }

    /// <summary>The whale's total experience according to the pending uploads, or 0 if there are none.</summary>
    static int OwedExperience => Uploads.GetPendingSyncs().Where(item => item.Type == "growth")
        .Select(item => Json.Read<GrowthData>(item.Data)?.experience ?? 0).DefaultIfEmpty().Max();

    void SetGrowth(GrowthData growth)
    {
        Growth = growth;
        Own.Set(ExperienceSetting, Json.Write(growth));
        World.AppSettings.Save();
        if (Users.CurrentUser is not { } user) return;
        (user.Level, user.Experience) = (growth.level, growth.experience);
        Users.SaveUserInfo();
    }
}
