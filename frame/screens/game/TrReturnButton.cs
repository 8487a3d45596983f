namespace Whale.Frame;

/// <summary>
/// The way out of a game, and the time of its category. It lives as long as the game, through all scenes of it, and however the
/// game is left, the main screen knows what to open.
/// </summary>
public sealed class TrReturnButton : Component
{
    /// <summary>Settings that a game button leaves here: the panel it is on, and whether the game spends none of its time.</summary>
    public const string PanelSetting = "CurrentPanel", SkipSetting = "SkipCountdown";

    /// <summary>A setting that is left for the main screen.</summary>
    public const string LastPanelSetting = "LastPanel";

    public const string TimeUpText = "今日训练已完成";

    const float TimeUpSeconds = 3;

    /// <summary>Who leaves earlier is asked whether that is meant, unless hardly anything was trained yet.</summary>
    const int MinGameTimeMinutes = 5, LeastSeconds = 30;

    string panelKey = "";
    int shownSeconds = -1;
    bool isTimeUp;

    public required Button returnButton, cancelButton, confirmButton;
    public required Node countdownPlate, timeUpMessage, exitConfirmPanel;
    public required Label countdownText, confirmMessageText;

    protected override void OnStart()
    {
        returnButton.OnClick(World.GoBack);
        World.BackKey = returnButton.Click;
        cancelButton.OnClick(exitConfirmPanel.Hide);
        confirmButton.OnClick(() => World.Leave());
        SetUpCountdown();
    }

    // ---- The category's time ----

    void SetUpCountdown()
    {
        panelKey = World.AppSettings.GetInt(SkipSetting) == 1 ? "" : PanelKeyMapping.GetPanelKey(World.AppSettings.GetText(PanelSetting)) ?? "";
        World.AppSettings.Delete(SkipSetting);
        if (!TrPanelTrainingManager.Instance || Panels.GetPanelSetting(panelKey) == null) return;
        Panels.StartPanelTraining(panelKey);
        countdownPlate.Show();
    }

    protected override void OnUpdate()
    {
        if (!countdownPlate.IsActive) return;
        var left = Panels.GetRemainingSeconds(panelKey);
        if (left == shownSeconds) return;
        ShowTime(left);
        if (left > 0) return;
        isTimeUp = true;
        timeUpMessage.Show();
        After(TimeUpSeconds, timeUpMessage.Hide);
    }

    /// <summary>Counts up what was trained today.</summary>
    void ShowTime(int left)
    {
        shownSeconds = left;
        var used = TimeSpan.FromSeconds(Math.Max(0, (Panels.GetPanelSetting(panelKey)?.DailyMinutes ?? 0) * 60 - left));
        countdownText.Text = left <= 0 ? TimeUpText : used.ToString(used.TotalHours < 1 ? @"mm\:ss" : @"hh\:mm\:ss");
        countdownText.FontSize = countdownText.Text.Length > "00:00".Length ? Theme.NoteSize : Theme.TextSize;
    }

    // ---- The way out ----

    /// <summary>The game has no page to go back to.</summary>
    protected override bool OnBack()
    {
        var played = TimeSpan.FromSeconds(TrTrainingManager.Instance is { } training ? training.PlayedSeconds : 0);
        if (isTimeUp || played.TotalMinutes >= MinGameTimeMinutes || played.TotalSeconds < LeastSeconds) World.Leave();
        else Ask(played);
        return true;
    }

    void Ask(TimeSpan played)
    {
        confirmMessageText.Text =
            $"您已训练 {(int)played.TotalMinutes}分{played.Seconds}秒\n建议至少训练{MinGameTimeMinutes}分钟以获得更好效果\n\n确定要现在退出吗？";
        exitConfirmPanel.Show();
    }

    protected override void OnDestroy()
    {
        World.BackKey = World.GoBack;
        World.AppSettings.Set(LastPanelSetting, World.AppSettings.GetText(PanelSetting));
    }
}
