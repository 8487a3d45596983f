namespace Whale.TapGames.FrogTongue;

/// <summary>The start panel, and what the child reads and presses around the pond.</summary>
public sealed class zhcUIManager : Component
{
    public Node startPanel, gamePanel;
    public Label scoreText;
    public Button startButton, endButton;

    protected override void OnStart()
    {
        startButton.OnClick(() => zhcGameManager.Instance!.StartGame());
        endButton.OnClick(() => zhcGameManager.Instance!.BackToMain());
    }

    public void ShowStartPanel() => startPanel.Open();
    public void ShowGamePanel() => gamePanel.Open();

    public void UpdateScore(int score)
    {
        scoreText.Text = $"{score}";
        scoreText.Pop();
    }
}
