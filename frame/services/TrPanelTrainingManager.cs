using System.Globalization;

namespace Whale.Frame;

/// <summary>Counts how long each of the seven panels may still be played today.</summary>
public sealed class TrPanelTrainingManager : Singleton<TrPanelTrainingManager>
{
    const string ResetSetting = "LastPanelResetDate";
    const int UsualTarget = 30;
    const float MidnightPeriod = 1, SettingsTimeout = 30;

    readonly Dictionary<string, PanelSetting> panelSettings = [];
    readonly Dictionary<string, int> localRemainingSeconds = [];

    /// <summary>Raised with a panel's key when its time for today has run out.</summary>
    public event Action<string>? OnPanelTimeExhausted;

    public event Action? OnPanelSettingsUpdated;

    /// <summary>Key of the panel whose time is running. Empty outside of games.</summary>
    public string CurrentPanelKey { get; private set; } = "";

    static string RemainingSetting(string panelKey) => "PanelRemaining_" + panelKey;
    static string DailySetting(string panelKey) => "PanelDailyMinutes_" + panelKey;

    // ---- The daily minutes ----

    /// <summary>
    /// Sets the time that each panel has left today:
    /// - On a new day, each panel has all its minutes.
    /// - Later that day, this device's own count continues.
    /// - If the minutes were changed or another child has signed in, the server's count applies.
    /// Time that the child has already used on this device today is never given again, even if the server doesn't know of it yet or a wrong
    /// clock was corrected.
    /// </summary>
    public void InitializePanelSettings(IEnumerable<PanelSetting> settings)
    {
        var isNewDay = IsNewDay;
        World.AppSettings.Set(ResetSetting, TrTimeUtil.GetBeijingDay());
        panelSettings.Clear();
        localRemainingSeconds.Clear();
        foreach (var setting in settings.Where(setting => setting is { PanelKey: not "" }))
        {
            var isCounted = !isNewDay && World.AppSettings.GetInt(DailySetting(setting.PanelKey), -1) == setting.DailyMinutes;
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

    /// <summary>Watches for midnight, which may pass while the app is open or the computer sleeps.</summary>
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

    /// <summary>Fetches the panels' settings again. If the server doesn't respond, the old ones stay.</summary>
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
    /// Deletes this device's count, because another child signs in. The server then says how much time they have left today.
    /// </summary>
    internal void ForgetUser()
    {
        panelSettings.Clear();
        localRemainingSeconds.Clear();
        foreach (var key in PanelKeyMapping.Keys)
        {
            World.AppSettings.Delete(RemainingSetting(key));
            World.AppSettings.Delete(DailySetting(key));
        }
    }

    int OpenMinutes => panelSettings.Values.Sum(setting => setting.DailyMinutes);

    /// <summary>
    /// Returns the minutes that fill the day's progress bar. With a clinic's server these are the minutes of all panels, otherwise those of
    /// the family's own plan.
    /// </summary>
    public int GetDailyTargetMinutes() => Api.IsEmbedded || OpenMinutes == 0 ? GetRewardMinutes() : OpenMinutes;

    /// <summary>
    /// Returns the minutes that earn the reward for training: the child's daily target, but at most what all panels allow.
    /// </summary>
    public int GetRewardMinutes()
    {
        var planned = Users.CurrentUser is { DailyTrainingMinutes: > 0 and var minutes } ? minutes : UsualTarget;
        return OpenMinutes > 0 ? Math.Min(planned, OpenMinutes) : planned;
    }

    // ---- Which panels are open ----

    public PanelSetting? GetPanelSetting(string panelKey) => panelSettings.GetValueOrDefault(panelKey);
    public int GetRemainingSeconds(string panelKey) => localRemainingSeconds.GetValueOrDefault(panelKey);

    /// <summary>Whether the panel may still be played today. A panel without settings has no limit.</summary>
    public bool IsPanelAvailable(string panelKey) =>
        GetPanelSetting(panelKey) is not { } setting || setting.IsEnabled && GetRemainingSeconds(panelKey) > 0;

    public bool IsPanelDisabled(string panelKey) => GetPanelSetting(panelKey) is { IsEnabled: false };

    // ---- While a game is open ----

    /// <summary>Makes the open game use this panel's time.</summary>
    public void StartPanelTraining(string panelKey) => CurrentPanelKey = panelKey;

    /// <summary>Stops the panel's time, because the child has left the game.</summary>
    public void EndPanelTraining() => CurrentPanelKey = "";

    /// <summary>Takes a second from the current panel's time. Returns false if there was none left. The game may go on even then.</summary>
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
