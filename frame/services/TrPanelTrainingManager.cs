namespace Whale.Frame;

/// <summary>
/// Counts down how long each of the seven training categories may still be played today. The code calls a category a panel.
/// </summary>
public sealed class TrPanelTrainingManager : Singleton<TrPanelTrainingManager>
{
    /// <summary>Setting that stores the day for which the countdowns were set.</summary>
    const string ResetSetting = "LastPanelResetDate";

    /// <summary>Minutes of training per day if the server has set no target.</summary>
    const int DefaultTarget = 30;

    /// <summary>Seconds between two checks whether a new day has begun.</summary>
    const float MidnightCheckPeriod = 1;

    /// <summary>A running countdown is saved each time that it reaches a multiple of this many seconds.</summary>
    const int SavePeriod = 10;

    /// <summary>The settings of each category, by its key.</summary>
    readonly Dictionary<string, PanelSetting> panelSettings = [];

    /// <summary>The countdown of each category in seconds, by its key.</summary>
    readonly Dictionary<string, int> localRemainingSeconds = [];

    /// <summary>Raised with a category's key when its time for today has run out.</summary>
    public event Action<string>? OnPanelTimeExhausted;

    /// <summary>Raised when the daily minutes of the categories may have changed.</summary>
    public event Action? OnPanelSettingsUpdated;

    /// <summary>Key of the open game's category, whose daily time is counted down. Empty if no game is open.</summary>
    public string CurrentPanelKey { get; private set; } = "";

    bool IsNewDay => World.AppSettings.GetText(ResetSetting) != TrTimeUtil.GetBeijingDateText();

    /// <summary>Minutes per day of all categories together. 0 if no category has settings.</summary>
    int TotalDailyMinutes => panelSettings.Values.Sum(setting => setting.DailyMinutes);

    /// <summary>Name of the setting that stores a category's countdown.</summary>
    static string RemainingSetting(string panelKey) => "PanelRemaining_" + panelKey;

    /// <summary>Name of the setting that stores the daily minutes with which a category's countdown began.</summary>
    static string DailySetting(string panelKey) => "PanelDailyMinutes_" + panelKey;

    // ---- The daily minutes ----

    /// <summary>Sets today's remaining training time for each category.</summary>
    public void InitializePanelSettings(IEnumerable<PanelSetting> settings)
    {
        StoreRemaining(); // `FindRemainingSeconds` reads these countdowns again, so that they continue where they are now.
        var isNewDay = IsNewDay;
        World.AppSettings.Set(ResetSetting, TrTimeUtil.GetBeijingDateText());
        panelSettings.Clear();
        localRemainingSeconds.Clear();
        if (isNewDay) DeleteCountdowns();
        // The server's list may contain null, or a category without a key.
        var categories = settings.Where(category => category is { PanelKey: not "" });
        foreach (var category in categories)
        {
            panelSettings[category.PanelKey] = category;
            localRemainingSeconds[category.PanelKey] = FindRemainingSeconds(category, isNewDay);
            World.AppSettings.Set(DailySetting(category.PanelKey), category.DailyMinutes);
        }
        StoreRemaining();
        OnPanelSettingsUpdated?.Invoke();
    }

    /// <summary>
    /// Returns the seconds that the category may still be played today. Continues the saved countdown, unless the category's daily minutes
    /// have changed.
    /// </summary>
    int FindRemainingSeconds(PanelSetting category, bool isNewDay)
    {
        const int missing = -1;
        var savedCountdown = World.AppSettings.GetInt(RemainingSetting(category.PanelKey), fallback: missing);
        var savedDailyMinutes = World.AppSettings.GetInt(DailySetting(category.PanelKey), fallback: missing);
        var continuesCountdown = savedCountdown != missing && savedDailyMinutes == category.DailyMinutes;
        if (continuesCountdown) return savedCountdown;

        var unspentSeconds = Math.Max(0, 60 * category.DailyMinutes - Training.GetSpentSeconds(category.PanelKey));
        // On a new day, the settings may still be those of the day before, so their remaining minutes don't count.
        return isNewDay ? unspentSeconds : Math.Min(unspentSeconds, 60 * category.RemainingMinutes);
    }

    protected override void OnStart() => Run(WatchMidnight());

    /// <summary>At midnight, gives the categories their full daily time again, and fetches the plan, which may have changed.</summary>
    IEnumerator<Wait> WatchMidnight()
    {
        while (true)
        {
            yield return Wait.RealSeconds(MidnightCheckPeriod);
            if (!IsNewDay || Users.CurrentUser == null) continue;
            // Passes a copy, because the method clears the dictionary.
            InitializePanelSettings([.. panelSettings.Values]);
            // A sign-in also brings the day's target. In families who never close the app, there would be no other sign-in.
            yield return Home.RenewSignIn();
        }
    }

    /// <summary>
    /// Clears the saved countdown of each category, so that the next child doesn't continue the previous child's countdown.
    /// </summary>
    internal void ForgetUser()
    {
        panelSettings.Clear();
        localRemainingSeconds.Clear();
        DeleteCountdowns();
    }

    /// <summary>Deletes the saved countdowns of all categories, including those that aren't in the current settings.</summary>
    void DeleteCountdowns()
    {
        foreach (var key in PanelKeyMapping.Keys)
        {
            World.AppSettings.Delete(RemainingSetting(key));
            World.AppSettings.Delete(DailySetting(key));
        }
    }

    /// <summary>
    /// Returns the minutes of training that fill the day's progress bar. With a clinic's server, these are the minutes of all categories.
    /// With the embedded server, they are the target that parents can set, which also earns the reward.
    /// </summary>
    public int GetDailyTargetMinutes()
    {
        if (Api.UsesEmbeddedServer || TotalDailyMinutes == 0) return GetRewardMinutes();
        return TotalDailyMinutes;
    }

    /// <summary>Returns the minutes of training that earn the day's reward. They are never more than the child may play.</summary>
    public int GetRewardMinutes()
    {
        var serverTarget = Users.CurrentUser?.DailyTrainingMinutes ?? 0;
        var target = serverTarget > 0 ? serverTarget : DefaultTarget;
        return TotalDailyMinutes > 0 ? Math.Min(target, TotalDailyMinutes) : target;
    }

    // ---- Which categories are available ----

    public PanelSetting? GetPanelSetting(string panelKey) => panelSettings.GetValueOrDefault(panelKey);
    public int GetRemainingSeconds(string panelKey) => localRemainingSeconds.GetValueOrDefault(panelKey);

    /// <summary>Whether the category may still be played today. A category without settings has no limit.</summary>
    public bool IsPanelAvailable(string panelKey)
    {
        var setting = GetPanelSetting(panelKey);
        if (setting == null) return true;
        return setting.IsEnabled && GetRemainingSeconds(panelKey) > 0;
    }

    /// <summary>Whether the category has no daily minutes at all. If only today's time has run out, it isn't disabled.</summary>
    public bool IsPanelDisabled(string panelKey) => GetPanelSetting(panelKey) is { IsEnabled: false };

    // ---- While a game is open ----

    /// <summary>Starts counting down the category's remaining training time.</summary>
    public void StartPanelTraining(string panelKey) => CurrentPanelKey = panelKey;

    /// <summary>Stops counting down the category's remaining training time.</summary>
    public void EndPanelTraining() => CurrentPanelKey = "";

    /// <summary>
    /// Subtracts one second from the category's remaining daily time. Returns false if there is none to subtract from, because it has run
    /// out or because the category has no time limit.
    /// </summary>
    internal bool TrySpendSecond()
    {
        var remainingSeconds = GetRemainingSeconds(CurrentPanelKey);
        if (remainingSeconds <= 0) return false;
        UpdateRemainingSeconds(CurrentPanelKey, remainingSeconds - 1);
        return true;
    }

    public void UpdateRemainingSeconds(string panelKey, int seconds)
    {
        var hadTimeLeft = GetRemainingSeconds(panelKey) > 0;
        localRemainingSeconds[panelKey] = Math.Max(0, seconds);
        var isUsedUp = seconds <= 0;
        if (isUsedUp || seconds % SavePeriod == 0) StoreRemaining();
        if (isUsedUp && hadTimeLeft) OnPanelTimeExhausted?.Invoke(panelKey);
    }

    /// <summary>Saves the countdowns of all categories.</summary>
    void StoreRemaining()
    {
        foreach (var (key, seconds) in localRemainingSeconds) World.AppSettings.Set(RemainingSetting(key), seconds);
        World.AppSettings.Save();
    }

    protected override void OnMinimise(bool paused) => StoreRemaining();
    protected override void OnQuit() => StoreRemaining();
}
