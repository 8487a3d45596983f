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

    /// <summary>
    /// The whale's growth. Other classes read it as <c>Growth.Growth</c>, because <see cref="Services"/> calls this service Growth.
    /// </summary>
    public GrowthData Growth { get; private set; } = GrowthData.Of(0);

    /// <summary>Raised with the earned experience and the new total.</summary>
    public event Action<int, int>? OnExperienceGained;

    /// <summary>Raised with the old and the new level.</summary>
    public event Action<int, int>? OnLevelChanged;

    /// <summary>The signed-in child's settings, which store experience and rewards.</summary>
    Settings ChildSettings => SettingsOf(Users.Child ?? 0);

    /// <summary>The whale's total experience according to the pending uploads, or 0 if there are none.</summary>
    static int PendingExperience => Uploads.GetPendingSyncs()
        .Where(item => item.Type == "growth")
        .Select(item => Json.Read<GrowthData>(item.Data)?.experience ?? 0)
        .DefaultIfEmpty()
        .Max();

    Settings SettingsOf(int child) => World.AppSettings.ForGame(child, typeof(TrGrowthManager).Namespace!);

    /// <summary>Deletes a whale that belongs to no child, so that the next child to sign in doesn't get it.</summary>
    protected override void OnAwake()
    {
        if (Users.Child != null) return;
        ChildSettings.Delete(ExperienceSetting);
        ChildSettings.Delete(LoginReward.DateSetting);
        ChildSettings.Delete(TrainingReward.DateSetting);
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

    /// <summary>Shows the highest total that this device knows, so that no experience is lost.</summary>
    void LoadExperience()
    {
        if (Users.CurrentUser is not { } user) return;
        var savedExperience = Json.Read<GrowthData>(ChildSettings.GetText(ExperienceSetting))?.experience ?? 0;
        var experience = Math.Max(Math.Max(savedExperience, user.Experience), PendingExperience);
        SetGrowth(GrowthData.Of(experience));
    }

    /// <summary>Stores a child's experience, unless this device already has a value for this child.</summary>
    internal void Remember(int child, int experience)
    {
        var settings = SettingsOf(child);
        if (!settings.Has(ExperienceSetting)) settings.Set(ExperienceSetting, Json.Write(GrowthData.Of(experience)));
    }

    public void AddExperience(int earned)
    {
        var oldGrowth = Growth;
        var newGrowth = GrowthData.Of(oldGrowth.experience + earned);
        ChildSettings.Set(EarnedSetting, ChildSettings.GetInt(EarnedSetting) + earned);
        Uploads.SavePendingSync("growth", Json.Write(newGrowth), Users.Child!.Value);
        // This saves the settings, so the upload and the earned experience are stored together with the new total.
        SetGrowth(newGrowth);
        Uploads.StartSmartSync();

        if (Growth.level > oldGrowth.level) OnLevelChanged?.Invoke(oldGrowth.level, Growth.level);
        OnExperienceGained?.Invoke(earned, Growth.experience);
    }

    /// <summary>Updates the whale's total experience from the server.</summary>
    /// <param name="callback">Invoked with the request, and whether the total is now up to date.</param>
    /// <param name="isSignInNew">
    /// Whether the child has just signed in again. If the server then still refuses, it has no total for this child yet.
    /// </param>
    internal IEnumerator<Wait> FetchGrowth(Action<ServerRequest, bool>? callback = null, bool isSignInNew = false)
    {
        var child = Users.Child;
        var growthBefore = Growth;
        var hadPendingUpload = PendingExperience > 0;
        var request = Server.Post("get_user_growth.php", FetchTimeout);
        yield return request;

        var response = request.Read<GrowthResponse>();
        // Some servers send an empty response if they have no total for a child. Others refuse the request.
        var isEmpty = request.Read<EmptyResponse>() is { success: true, IsEmpty: true };
        var isRefusedAfterSignIn = isSignInNew && response is { success: false };
        var isTotalMissing = isEmpty || isRefusedAfterSignIn;
        var isSameChild = Users.Child == child;
        var hasWorked = isSameChild && (isTotalMissing || response is { success: true });
        if (hasWorked)
        {
            var serverExperience = isTotalMissing ? 0 : response?.data?.experience ?? 0;
            var hasGrownMeanwhile = Growth != growthBefore;
            // If the server may not have the latest experience yet, the whale keeps at least its current experience.
            var mayServerBeBehind = serverExperience == 0 || hadPendingUpload || hasGrownMeanwhile || Api.IsEmbedded;
            var minExperience = mayServerBeBehind ? Growth.experience : 0;
            var experience = Math.Max(serverExperience + ChildSettings.GetInt(EarnedSetting), minExperience);
            ChildSettings.Delete(EarnedSetting);
            SetGrowth(GrowthData.Of(experience));
        }
        callback?.Invoke(request, hasWorked);
    }

    /// <summary>Shows and saves the whale's growth, together with all other changes to the settings.</summary>
    void SetGrowth(GrowthData growth)
    {
        Growth = growth;
        ChildSettings.Set(ExperienceSetting, Json.Write(growth));
        World.AppSettings.Save();

        if (Users.CurrentUser is not { } user) return;
        user.Level = growth.level;
        user.Experience = growth.experience;
        Users.SaveUserInfo();
    }
}
