using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>The whale grows with what the child earns: once a day for coming, once a day for reaching the day's training.</summary>
public sealed partial class TrGrowthManager : Single<TrGrowthManager>
{
    const string ExperienceSetting = "LocalExperience";
    const float FetchTimeout = 30;

    public GrowthData Growth { get; private set; } = GrowthData.Of(0);

    /// <summary>What was earned, and the new total.</summary>
    public event Action<int, int>? OnExperienceGained;

    /// <summary>The level before and the level now.</summary>
    public event Action<int, int>? OnLevelChanged;

    /// <summary>What this device knows of the signed-in child's whale.</summary>
    Settings Own => Of(Users.Child ?? 0);

    Settings Of(int child) => World.AppSettings.Of(child, typeof(TrGrowthManager).Namespace!);

    /// <summary>What older versions kept without a name would be anybody's, if nobody is known. The server tells each their own.</summary>
    protected override void OnAwake()
    {
        if (Users.Child != null) return;
        foreach (var key in (string[])[ExperienceSetting, LoginReward.DateSetting, TrainingReward.DateSetting]) Own.Delete(key);
    }

    protected override void OnStart() => LoadExperience();

    /// <summary>Somebody has signed in: the server knows what was earned on other devices.</summary>
    public void OnUserLogin()
    {
        LoadExperience();
        Run(FetchGrowth());
    }

    /// <summary>Keeps a child's whale of which this device knows nothing yet.</summary>
    internal void Remember(int child, int experience)
    {
        if (!Of(child).Has(ExperienceSetting)) Of(child).Set(ExperienceSetting, Json.Write(GrowthData.Of(experience)));
    }

    public void AddExperience(int earned)
    {
        var before = Growth;
        var after = GrowthData.Of(before.experience + earned);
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

    IEnumerator<Wait> FetchGrowth()
    {
        var (child, before, owed) = (Users.Child, Growth, OwedExperience);
        var request = Server.Post("get_user_growth.php", FetchTimeout);
        yield return request;
        if (request.Read<GrowthResponse>() is not { success: true, data: { } growth } || Users.Child != child) yield break;
        var least = Growth == before && !Api.IsEmbedded ? owed : Growth.experience; // the app's own server may have lost its file
        SetGrowth(GrowthData.Of(Math.Max(growth.experience, least)));
    }

    /// <summary>What the child has earned and the server hasn't been told yet: it may not fall behind that.</summary>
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
