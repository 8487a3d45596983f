namespace Whale.Runners.ColourBall;

/// <summary>The game's panels, texts and buttons.</summary>
public sealed class JsUIManager : Component
{
    static readonly Color ComboColor = new(1, 0.5f, 0);

    public Node mainMenuPanel, gamePanel, gameOverPanel, pausePanel;
    public Button startGameButton, restartButton, backToMenuButton, resumeButton, pauseBackToMenuButton;
    public Label distanceText, comboText, finalDistanceText;
    public Node exitHintPanel;
    public Label exitHintText;
    public float exitHintDuration = 2;
    public float comboDisplayDuration = 1;

    protected override void OnStart()
    {
        var game = JsGameManager.Instance!;
        startGameButton.OnClick(game.StartGame);
        restartButton.OnClick(game.RestartGame);
        backToMenuButton.OnClick(game.ResetGame);
        resumeButton.OnClick(game.ResumeGame);
        pauseBackToMenuButton.OnClick(game.ResetGame);
        ShowMainMenuPanel();
        HideCombo();
        HideExitHint();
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
        finalDistanceText.Text = Metres(finalDistance);
    }

    /// <summary>Over the game, which stays in sight.</summary>
    public void ShowPausePanel() => pausePanel.ShowInsteadOf(mainMenuPanel, gameOverPanel);

    public void UpdateDistanceText(float distance) => distanceText.Text = Metres(distance);

    static string Metres(float distance) => $"{distance:0}m";

    // ---- What comes and goes by itself ----

    public void ShowComboText(int multiplier)
    {
        comboText.Text = $"x{multiplier}";
        comboText.Tint = ComboColor;
        comboText.Node.Show();
        comboText.StopTweens();
        comboText.Node.Zoom = 0;
        comboText.ScaleTo(1, 0.2f).Ease(Ease.Linear);
        Cancel(HideCombo);
        After(comboDisplayDuration, HideCombo);
    }

    void HideCombo() => comboText.Node.Hide();

    public void ShowExitHint()
    {
        exitHintText.Text = "再按一次返回键退出游戏";
        exitHintPanel.Show();
        Cancel(HideExitHint);
        After(exitHintDuration, HideExitHint);
    }

    void HideExitHint() => exitHintPanel.Hide();
}
