using System.Globalization;

namespace Whale.Frame;

/// <summary>
/// Counts down how long each of the seven training categories may still be played today. The code calls a category a panel.
/// </summary>
public sealed class TrPanelTrainingManager : Singleton<TrPanelTrainingManager>
{
    const string ResetSetting = "LastPanelResetDate";
    const int UsualTarget = 30;
    const float MidnightPeriod = 1, SettingsTimeout = 30;

    readonly Dictionary<string, PanelSetting> panelSettings = [];
    readonly Dictionary<string, int> localRemainingSeconds = [];

    /// <summary>Raised with a category's key when its time for today has run out.</summary>
    public event Action<string>? OnPanelTimeExhausted;

    public event Action? OnPanelSettingsUpdated;

    /// <summary>Key of the open game's category, whose daily time is counted down. Empty if no game is open.</summary>
    public string CurrentPanelKey { get; private set; } = "";

    static string RemainingSetting(string panelKey) => "PanelRemaining_" + panelKey;
    static string DailySetting(string panelKey) => "PanelDailyMinutes_" + panelKey;

    // ---- The daily minutes ----

    /// <summary>Sets today's remaining training time for each category.</summary>
    public void InitializePanelSettings(IEnumerable<PanelSetting> settings)
    {
        var isNewDay = IsNewDay;
        World.AppSettings.Set(ResetSetting, TrTimeUtil.GetBeijingDay());
        panelSettings.Clear();
        localRemainingSeconds.Clear();
        if (isNewDay) DeleteCountdowns();
        foreach (var setting in settings.Where(setting => setting is { PanelKey: not "" }))
        {
            var isCounted = World.AppSettings.GetInt(DailySetting(setting.PanelKey), -1) == setting.DailyMinutes;
            var unspent = Math.Max(0, 60 * setting.DailyMinutes - Training.GetSpentSeconds(setting.PanelKey));
            var fresh = isNewDay ? unspent : Math.Min(unspent, 60 * setting.RemainingMinutes);
            panelSettings[setting.PanelKey] = setting;
            localRemainingSeconds[setting.PanelKey] = isCounted ? World.AppSettings.GetInt(RemainingSetting(setting.PanelKey), fresh) : fresh;
            World.AppSettings.Set(DailySetting(setting.PanelKey), setting.DailyMinutes);
        }
        StoreRemaining();
        OnPanelSettingsUpdated?.Invoke();
    }

    bool IsNewDay => World.AppSettings.GetText(ResetSetting) != TrTimeUtil.GetBeijingDay();

    /// <summary>Starts to watch for midnight, when the categories get their full daily time again.</summary>
    protected override void OnStart() => Run(WatchMidnight());

    IEnumerator<Wait> WatchMidnight()
    {
        while (true)
        {
            yield return Wait.RealSeconds(MidnightPeriod);
            if (!IsNewDay || panelSettings.Count == 0) continue;
            InitializePanelSettings([.. panelSettings.Values]);
            RefreshPanelSettingsFromServer();
        }
    }

    /// <summary>Fetches the categories' settings from the server. If the request fails, the current settings are kept.</summary>
    public void RefreshPanelSettingsFromServer() => Run(FetchSettings());

    IEnumerator<Wait> FetchSettings()
    {
        if (Users.CurrentUser is not { } user) yield break;
        var child = Users.Child;
        var request = Server.Get($"api/get_panel_settings.php?user_id={user.id.ToString(CultureInfo.InvariantCulture)}", SettingsTimeout);
        yield return request;
        if (request.Read<PanelSettingsResponse>() is { success: true, data.panels: { } panels } && Users.Child == child)
            InitializePanelSettings(panels);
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

    int OpenMinutes => panelSettings.Values.Sum(setting => setting.DailyMinutes);

    /// <summary>Returns the minutes of training that fill the day's progress bar.</summary>
    public int GetDailyTargetMinutes() => Api.IsEmbedded || OpenMinutes == 0 ? GetRewardMinutes() : OpenMinutes;

    /// <summary>Returns the minutes of training that earn the day's reward.</summary>
    public int GetRewardMinutes()
    {
        var planned = Users.CurrentUser is { DailyTrainingMinutes: > 0 and var minutes } ? minutes : UsualTarget;
        return OpenMinutes > 0 ? Math.Min(planned, OpenMinutes) : planned;
    }

    // ---- Which categories are available ----

    public PanelSetting? GetPanelSetting(string panelKey) => panelSettings.GetValueOrDefault(panelKey);
    public int GetRemainingSeconds(string panelKey) => localRemainingSeconds.GetValueOrDefault(panelKey);

    /// <summary>Whether the category may still be played today. A category without settings has no limit.</summary>
    public bool IsPanelAvailable(string panelKey) =>
        GetPanelSetting(panelKey) is not { } setting || setting.IsEnabled && GetRemainingSeconds(panelKey) > 0;

    public bool IsPanelDisabled(string panelKey) => GetPanelSetting(panelKey) is { IsEnabled: false };

    // ---- While a game is open ----

    /// <summary>Starts counting down the category's remaining training time.</summary>
    public void StartPanelTraining(string panelKey) => CurrentPanelKey = panelKey;

    /// <summary>Stops counting down the category's remaining training time.</summary>
    public void EndPanelTraining() => CurrentPanelKey = "";

    /// <summary>Subtracts one second from the category's remaining daily time. Returns false if the time had already run out.</summary>
    internal bool SpendSecond()
    {
        var left = GetRemainingSeconds(CurrentPanelKey);
        if (left > 0) UpdateRemainingSeconds(CurrentPanelKey, left - 1);
        return left > 0;
    }

    public void UpdateRemainingSeconds(string panelKey, int seconds)
    {
        var wasPositive = GetRemainingSeconds(panelKey) > 0;
        localRemainingSeconds[panelKey] = Math.Max(0, seconds);
        if (seconds > 0 && seconds % 10 != 0) return;
        StoreRemaining();
        if (wasPositive && seconds <= 0) OnPanelTimeExhausted?.Invoke(panelKey);
    }

    void StoreRemaining()
    {
        foreach (var (key, seconds) in localRemainingSeconds) World.AppSettings.Set(RemainingSetting(key), seconds);
        World.AppSettings.Save();
    }

    protected override void OnPause(bool paused) => StoreRemaining();
    protected override void OnQuit() => StoreRemaining();
}
