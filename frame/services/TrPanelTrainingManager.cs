using System.Globalization;

namespace Whale.Frame;

/// <summary>How long each of the seven panels may still be played today.</summary>
public sealed class TrPanelTrainingManager : Singleton<TrPanelTrainingManager>
{
    const string ResetSetting = "LastPanelResetDate";
    const int UsualTarget = 30;
    const float MidnightPeriod = 1, SettingsTimeout = 30;

    readonly Dictionary<string, PanelSetting> panelSettings = [];
    readonly Dictionary<string, int> localRemainingSeconds = [];

    /// <summary>A panel's time has run out.</summary>
    public event Action<string>? OnPanelTimeExhausted;

    public event Action? OnPanelSettingsUpdated;

    /// <summary>The panel whose time is being spent; empty outside of games.</summary>
    public string CurrentPanelKey { get; private set; } = "";

    static string RemainingSetting(string panelKey) => "PanelRemaining_" + panelKey;
    static string DailySetting(string panelKey) => "PanelDailyMinutes_" + panelKey;

    // ---- The day's budgets ----

    /// <summary>
    /// Sets what is left of each panel's time today:
    /// - On a new day, each panel has its whole budget.
    /// - Later that day, this device's own count goes on.
    /// - If the budget was changed, or another child has signed in since, the server's count holds.
    /// What the child has spent on this device today is never given again, even if the server doesn't know of it yet or a wrong clock was
    /// set right.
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

    /// <summary>Midnight passes while the app is open, too, or asleep with its computer.</summary>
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

    /// <summary>Asks for the budgets anew; without an answer the old ones hold.</summary>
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

    /// <summary>Another child signs in: what is left today is the server's to say.</summary>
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

    /// <summary>How many minutes fill the day's bar: all that a clinic's server opens, or those of the family's own plan.</summary>
    public int GetDailyTargetMinutes() => Api.IsEmbedded || OpenMinutes == 0 ? GetRewardMinutes() : OpenMinutes;

    /// <summary>How many please the whale: those of the child's plan, as far as the panels have as many.</summary>
    public int GetRewardMinutes()
    {
        var planned = Users.CurrentUser is { DailyTrainingMinutes: > 0 and var minutes } ? minutes : UsualTarget;
        return OpenMinutes > 0 ? Math.Min(planned, OpenMinutes) : planned;
    }

    // ---- What may be played ----

    public PanelSetting? GetPanelSetting(string panelKey) => panelSettings.GetValueOrDefault(panelKey);
    public int GetRemainingSeconds(string panelKey) => localRemainingSeconds.GetValueOrDefault(panelKey);

    /// <summary>A panel that the server says nothing about is free.</summary>
    public bool IsPanelAvailable(string panelKey) =>
        GetPanelSetting(panelKey) is not { } setting || setting.IsEnabled && GetRemainingSeconds(panelKey) > 0;

    public bool IsPanelDisabled(string panelKey) => GetPanelSetting(panelKey) is { IsEnabled: false };

    // ---- Playing ----

    /// <summary>The open game spends this panel's time.</summary>
    public void StartPanelTraining(string panelKey) => CurrentPanelKey = panelKey;

    /// <summary>The game is left.</summary>
    public void EndPanelTraining() => CurrentPanelKey = "";

    /// <summary>The game was played for another second. It may go on when the panel has none left: then nothing is spent.</summary>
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
