namespace Whale.Frame;

/// <summary>The whale grows with what the child earns: once a day for coming, once a day for reaching the day's training.</summary>
public sealed partial class TrGrowthManager : FrameService<TrGrowthManager>
{
    const string ExperienceSetting = "LocalExperience";
    const float FetchTimeout = 30;

    public GrowthData Growth { get; private set; } = GrowthData.Of(0);

    /// <summary>What was earned, and the new total.</summary>
    public event Action<int, int>? OnExperienceGained;

    /// <summary>The level before and the level now.</summary>
    public event Action<int, int>? OnLevelChanged;

    protected override void OnStart() => LoadExperience();

    /// <summary>Somebody has signed in: the server knows what was earned on other devices.</summary>
    public void OnUserLogin()
    {
        LoadExperience();
        Run(FetchGrowth());
    }

    public void AddExperience(int earned)
    {
        var before = Growth;
        SetExperience(before.experience + earned);
        var upload = Uploads.SavePendingSync("growth", Json.Write(Growth), Users.CurrentUser!.id);
        Settings.Save();
        Uploads.Send(upload);

        if (Growth.level > before.level) OnLevelChanged?.Invoke(before.level, Growth.level);
        OnExperienceGained?.Invoke(earned, Growth.experience);
    }

    void LoadExperience()
    {
        if (Users.CurrentUser is not { } user) return;
        var known = Json.Read<GrowthData>(Settings.GetText(ExperienceSetting))?.experience ?? user.Experience;
        SetExperience(Math.Max(known, OwedExperience));
        Settings.Save();
    }

    IEnumerator<Wait> FetchGrowth()
    {
        var (user, before) = (Users.CurrentUser, Growth);
        var request = Server.Post("get_user_growth.php", FetchTimeout);
        yield return request;
        var isOutdated = Users.CurrentUser != user || Growth != before;
        if (isOutdated || request.Read<GrowthResponse>() is not { success: true, data: { } growth }) yield break;
        SetExperience(Math.Max(growth.experience, OwedExperience));
        Settings.Save();
    }

    /// <summary>What the child has earned and the server hasn't been told yet: it may not fall behind that.</summary>
    static int OwedExperience => Uploads.GetPendingSyncs().Where(item => item.Type == "growth")
        .Select(item => Json.Read<GrowthData>(item.Data)?.experience ?? 0).FirstOrDefault();

    void SetExperience(int experience)
    {
        Growth = GrowthData.Of(experience);
        Settings.Set(ExperienceSetting, Json.Write(Growth));
        if (Users.CurrentUser is not { } user) return;
        (user.Level, user.Experience) = (Growth.level, Growth.experience);
        Users.SaveUserInfo();
    }

    /// <summary>Another child signs in, with a whale of its own.</summary>
    internal void ForgetUser()
    {
        Settings.Delete(ExperienceSetting);
        foreach (var reward in (DailyReward[])[LoginReward, TrainingReward]) Settings.Delete(reward.DateSetting);
    }
}
