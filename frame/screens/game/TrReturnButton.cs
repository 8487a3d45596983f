namespace Whale.Frame;

/// <summary>
/// The back button and the clock over a game. They stay through all of the game's scenes. When the child leaves, the main screen opens the
/// game's category again.
/// </summary>
public sealed class TrReturnButton : Component
{
    /// <summary>Setting that stores the category of the open game.</summary>
    public const string PanelSetting = "CurrentPanel";

    /// <summary>Setting that is 1 if the category's daily time limit doesn't apply to the open game.</summary>
    public const string SkipSetting = "SkipCountdown";

    /// <summary>Setting that stores which category the main screen opens after the game.</summary>
    public const string LastPanelSetting = "LastPanel";

    public const string TimeUpText = "今日训练已完成";

    const float TimeUpSeconds = 3;

    /// <summary>Recommended minutes of play. A child who leaves earlier is asked to confirm.</summary>
    const int MinGameTimeMinutes = 5;

    /// <summary>A child who has played for fewer seconds than this can leave without confirming.</summary>
    const int MinSeconds = 30;

    string panelKey = "";
    int shownSeconds = -1;
    bool isTimeUp;

    public required Button returnButton, cancelButton, confirmButton;
    public required Node countdownPlate, timeUpMessage, exitConfirmPanel;
    public required Label countdownText, confirmMessageText;

    protected override void OnStart()
    {
        returnButton.OnClick(World.GoBack);
        World.HandleBackKey = returnButton.Click;
        cancelButton.OnClick(exitConfirmPanel.Hide);
        confirmButton.OnClick(() => World.LeaveGame());
        SetUpCountdown();
    }

    // ---- Daily time limit ----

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
        countdownPlate.IsActive = Panels.GetPanelSetting(panelKey) != null; // The clinic can remove the time limit during a game.
        if (!countdownPlate.IsActive) return;
        var left = Panels.GetRemainingSeconds(panelKey);
        if (left == shownSeconds) return;
        ShowTime(left);
        if (left > 0) return;
        isTimeUp = true;
        timeUpMessage.Show();
        After(TimeUpSeconds, timeUpMessage.Hide);
    }

    /// <summary>Shows the time used in this category today, which is calculated from the seconds left.</summary>
    void ShowTime(int left)
    {
        shownSeconds = left;
        var used = TimeSpan.FromSeconds(Math.Max(0, (Panels.GetPanelSetting(panelKey)?.DailyMinutes ?? 0) * 60 - left));
        countdownText.Text = left <= 0 ? TimeUpText : used.ToString(used.TotalHours < 1 ? @"mm\:ss" : @"hh\:mm\:ss");
        countdownText.FontSize = countdownText.Text.Length > "00:00".Length ? Theme.NoteSize : Theme.TextSize;
    }

    // ---- Leaving the game ----

    /// <summary>Leaves the game when the child goes back from the game's first page.</summary>
    protected override bool OnBack()
    {
        var played = TimeSpan.FromSeconds(TrTrainingManager.Instance is { } training ? training.PlayedSeconds : 0);
        if (isTimeUp || played.TotalMinutes >= MinGameTimeMinutes || played.TotalSeconds < MinSeconds) World.LeaveGame();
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
        World.HandleBackKey = World.GoBack;
        World.AppSettings.Set(LastPanelSetting, World.AppSettings.GetText(PanelSetting));
    }
}
