using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>The whale grows with what the child earns: once a day for coming, once a day for reaching the day's training.</summary>
public sealed partial class TrGrowthManager : Singleton<TrGrowthManager>
{
    const string ExperienceSetting = "LocalExperience";

    /// <summary>The setting with what the child has earned here since the server last told its total.</summary>
    const string EarnedSetting = "ExperienceSinceFetch";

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

    /// <summary>
    /// Fetches the server's total, which may have grown through other computers, and adds what was earned here meanwhile. So a total that is
    /// sent next takes nothing back.
    /// </summary>
    /// <param name="callback">Gets the request, and whether the total is now up to date.</param>
    internal IEnumerator<Wait> FetchGrowth(Action<ServerRequest, bool>? callback = null)
    {
        var (child, before, isOwed) = (Users.Child, Growth, OwedExperience > 0);
        var request = Server.Post("get_user_growth.php", FetchTimeout);
        yield return request;
        var growth = Users.Child == child && request.Read<GrowthResponse>() is { success: true } answer ? answer.data : null;
        if (growth != null)
        {
            // The app's own server may have lost its file.
            var least = isOwed || Growth != before || Api.IsEmbedded ? Growth.experience : 0;
            var total = Math.Max(growth.experience + Own.GetInt(EarnedSetting), least);
            Own.Delete(EarnedSetting);
            SetGrowth(GrowthData.Of(total));
        }
        callback?.Invoke(request, growth != null);
    }

    /// <summary>The total that waits to be sent, or 0. The whale may not fall behind it.</summary>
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
