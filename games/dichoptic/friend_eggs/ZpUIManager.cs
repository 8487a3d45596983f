namespace Whale.Dichoptic.FriendEggs;

/// <summary>The pages of the game, and what is read while it runs.</summary>
public sealed class ZpUIManager : Component
{
    /// <summary>Seconds.</summary>
    public float errorMessageDuration = 1;

    public Node startPanel, gamePanel, gameOverPanel, errorMessagePanel;
    public Button startButton, restartButton, quitButton;
    public Label levelText, finalScoreText;
    public Clock clock;

    protected override void OnStart()
    {
        startButton.OnClick(() => ZpGameManager.Instance?.StartGame());
        restartButton.OnClick(() => ZpGameManager.Instance?.StartGame());
        quitButton.OnClick(Quit);
    }

    static void Quit() => ZpGameManager.Instance?.QuitGame();

    public void ShowStartPanel() => startPanel.Open();

    public void ShowGamePanel()
    {
        HideErrorMessage();
        gamePanel.Open(back: Quit);
    }

    public void ShowGameOverPanel(int passed)
    {
        finalScoreText.Text = $"通过了 {passed} 关";
        gameOverPanel.Open(back: Quit);
        if (passed > 0) Celebrate();
    }

    public void UpdateLevelText(int level) => levelText.Text = $"第 {level} 关";

    public bool IsErrorShown => errorMessagePanel.IsActive;

    public void ShowErrorMessage()
    {
        errorMessagePanel.Show();
        After(errorMessageDuration, HideErrorMessage);
    }

    void HideErrorMessage()
    {
        Cancel(HideErrorMessage);
        errorMessagePanel.Hide();
    }
}
