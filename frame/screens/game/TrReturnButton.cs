namespace Whale.Frame;

/// <summary>
/// The back button and the clock over a game. They stay through all of the game's scenes. When the child leaves, the main screen opens the
/// game's category again.
/// </summary>
public sealed class TrReturnButton : Component
{
    /// <summary>Setting that stores the panel name of the open game's category, such as "XiePanel".</summary>
    public const string PanelSetting = "CurrentPanel";

    /// <summary>Setting that is 1 if the category's daily time limit doesn't apply to the open game.</summary>
    public const string SkipSetting = "SkipCountdown";

    /// <summary>Setting that stores the panel name of the category that the main screen opens after the game.</summary>
    public const string LastPanelSetting = "LastPanel";

    public const string TimeUpText = "今日训练已完成";

    const float TimeUpSeconds = 3;

    /// <summary>Recommended minutes of play. A child who leaves earlier is asked to confirm.</summary>
    public int minGameTimeMinutes = 5;

    /// <summary>
    /// Whether the game uses up the category's daily time, which the clock shows. The minutes count for the training records in any case.
    /// </summary>
    public bool enableCountdown = true;

    /// <summary>Whether the back key does the same as the button. Otherwise it does nothing.</summary>
    public bool enableEscapeKey = true;

    /// <summary>Key of the game's category, such as "tiaojie". Empty if the clock isn't needed.</summary>
    string panelKey = "";

    /// <summary>Seconds that were left when the clock's text last changed. Null until the clock shows a time.</summary>
    int? secondsLeftBefore;

    bool isTimeUp;

    public required Button returnButton, cancelButton, confirmButton;
    public required Node countdownPlate, timeUpMessage, exitConfirmPanel;

    /// <summary>Shows the time used in the category today. In spite of its name, it counts up.</summary>
    public required Label countdownText;

    public required Label confirmMessageText;

    /// <summary>
    /// Whether the game runs on its own, without "MainScene", as in <c>./play --scene</c>. Nothing counts its time then, so the clock stays
    /// at 00:00.
    /// </summary>
    static bool IsWithoutHostApp => !TrPanelTrainingManager.Instance; // `CategoryTime` is this instance.

    /// <summary>Whether the game's category has a daily time limit. In the names of the methods, a category is a panel.</summary>
    bool HasTimeLimit => CategoryTime.GetPanelSetting(panelKey) != null;

    protected override void OnStart()
    {
        // If the game has unsaved progress, the button asks for a second click before it calls `GoBack`. `GameShell` creates it that way.
        returnButton.OnClick(World.GoBack);
        // The back key does the same as the button, including the question.
        World.HandleBackKey = enableEscapeKey ? returnButton.Click : () => { };
        cancelButton.OnClick(exitConfirmPanel.Hide);
        confirmButton.OnClick(() => World.LeaveGame());
        if (enableCountdown) SetUpCountdown();
    }

    // ---- Daily time limit ----

    void SetUpCountdown()
    {
        if (IsWithoutHostApp)
        {
            countdownPlate.Show(); // so that developers see what the clock covers
            return;
        }

        var ignoresTimeLimit = World.AppSettings.GetInt(SkipSetting) == 1;
        World.AppSettings.Delete(SkipSetting);
        if (ignoresTimeLimit) return;

        var panelName = World.AppSettings.GetText(PanelSetting);
        panelKey = PanelKeyMapping.GetPanelKey(panelName) ?? "";
        if (!HasTimeLimit) return;
        CategoryTime.StartPanelTraining(panelKey);
        countdownPlate.Show();
    }

    protected override void OnUpdate()
    {
        if (IsWithoutHostApp || !countdownPlate.IsActive) return;
        countdownPlate.IsActive = HasTimeLimit; // The clinic can remove the time limit during a game.
        if (!countdownPlate.IsActive) return;
        var secondsLeft = CategoryTime.GetRemainingSeconds(panelKey);
        if (secondsLeft == secondsLeftBefore) return;
        secondsLeftBefore = secondsLeft;
        ShowTime(secondsLeft);
        if (secondsLeft > 0) return;
        isTimeUp = true;
        timeUpMessage.Show();
        After(TimeUpSeconds, timeUpMessage.Hide);
    }

    /// <summary>Shows the time used in this category today, which is calculated from the seconds left.</summary>
    void ShowTime(int secondsLeft)
    {
        var dailySeconds = (CategoryTime.GetPanelSetting(panelKey)?.DailyMinutes ?? 0) * 60;
        var usedTime = TimeSpan.FromSeconds(Math.Max(0, dailySeconds - secondsLeft));
        var format = usedTime.TotalHours < 1 ? @"mm\:ss" : @"hh\:mm\:ss";
        countdownText.Text = secondsLeft <= 0 ? TimeUpText : usedTime.ToString(format);
        var isLong = countdownText.Text.Length > "00:00".Length;
        countdownText.FontSize = isLong ? Theme.NoteSize : Theme.TextSize;
    }

    // ---- Leaving the game ----

    /// <summary>Leaves the game when the child goes back from the game's first page.</summary>
    protected override bool OnBack()
    {
        if (IsWithoutHostApp)
        {
            World.LeaveGame();
            return true;
        }

        var playedTime = TimeSpan.FromSeconds(Training.PlayedSeconds);
        var hasPlayedEnough = isTimeUp || playedTime.TotalMinutes >= minGameTimeMinutes;
        if (hasPlayedEnough) World.LeaveGame();
        else AskToStay(playedTime);
        return true;
    }

    void AskToStay(TimeSpan playedTime)
    {
        confirmMessageText.Text =
            $"您已训练 {(int)playedTime.TotalMinutes}分{playedTime.Seconds}秒\n建议至少训练{minGameTimeMinutes}分钟以获得更好效果\n\n确定要现在退出吗？";
        exitConfirmPanel.Show();
    }

    /// <summary>Called only when the child has left the game, because this component is kept through all of the game's scenes.</summary>
    protected override void OnDestroy()
    {
        World.HandleBackKey = World.GoBack;
        World.AppSettings.Set(LastPanelSetting, World.AppSettings.GetText(PanelSetting));
    }
}
