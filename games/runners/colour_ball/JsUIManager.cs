namespace Whale.Runners.ColourBall;

/// <summary>The game's panels, texts and buttons.</summary>
public sealed class JsUIManager : Component
{
    static readonly Color ComboColor = new(1, 0.5f, 0);

    public Node? mainMenuPanel, gamePanel, gameOverPanel, pausePanel;
    public Button? startGameButton, restartButton, backToMenuButton, resumeButton, pauseBackToMenuButton;
    public Label? distanceText, comboText, finalDistanceText;
    public Node? exitHintPanel;
    public Label? exitHintText;
    public float exitHintDuration = 2;
    public float comboDisplayDuration = 1;

    protected override void OnStart()
    {
        startGameButton.OnClick(OnStartGameClicked);
        restartButton.OnClick(OnRestartClicked);
        backToMenuButton.OnClick(OnBackToMenuClicked);
        resumeButton.OnClick(OnResumeClicked);
        pauseBackToMenuButton.OnClick(OnPauseBackToMenuClicked);
        ShowMainMenuPanel();
        HideCombo();
        HideExitHint();
    }

    public void OnStartGameClicked() => Tell(game => game.StartGame());
    public void OnRestartClicked() => Tell(game => game.RestartGame());
    public void OnBackToMenuClicked() => Tell(game => game.ResetGame());
    public void OnResumeClicked() => Tell(game => game.ResumeGame());
    public void OnPauseBackToMenuClicked() => Tell(game => game.ResetGame());

    void Tell(Action<JsGameManager> wish)
    {
        if (JsGameManager.Instance is { } game) wish(game);
        else Log.Error("无法找到游戏管理器");
    }

    // ---- Panels ----

    public void ShowMainMenuPanel() => mainMenuPanel.ShowInsteadOf(gamePanel, gameOverPanel, pausePanel);

    public void ShowGamePanel()
    {
        gamePanel.ShowInsteadOf(mainMenuPanel, gameOverPanel, pausePanel);
        UpdateDistanceText(0);
    }

    public void ShowGameOverPanel(float finalDistance)
    {
        gameOverPanel.ShowInsteadOf(mainMenuPanel, gamePanel, pausePanel);
        finalDistanceText.SetText(Metres(finalDistance));
    }

    /// <summary>Over the game, which stays in sight.</summary>
    public void ShowPausePanel() => pausePanel.ShowInsteadOf(mainMenuPanel, gameOverPanel);

    public void UpdateDistanceText(float distance) => distanceText.SetText(Metres(distance));

    static string Metres(float distance) => $"{distance:0}m";

    // ---- What comes and goes by itself ----

    public void ShowComboText(int multiplier)
    {
        if (!comboText) return;
        comboText.Text = $"x{multiplier}";
        comboText.Tint = ComboColor;
        comboText.Node.Show();
        comboText.StopTweens();
        comboText.Node.Zoom = 0;
        comboText.ScaleTo(1, 0.2f).Ease(Ease.Linear);
        Cancel(HideCombo);
        After(comboDisplayDuration, HideCombo);
    }

    void HideCombo()
    {
        if (comboText) comboText.Node.Hide();
    }

    public void ShowExitHint()
    {
        if (!exitHintPanel || !exitHintText) return;
        exitHintText.Text = "再按一次返回键退出游戏";
        exitHintPanel.Show();
        Cancel(HideExitHint);
        After(exitHintDuration, HideExitHint);
    }

    void HideExitHint()
    {
        if (exitHintPanel) exitHintPanel.Hide();
    }
}
