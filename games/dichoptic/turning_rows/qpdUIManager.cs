namespace Whale.Dichoptic.TurningRows;

/// <summary>The pages of the game, and what is read on them.</summary>
public sealed class qpdUIManager : Component
{
    public Node startPanel, levelPanel, gamePanel, gameOverPanel;
    public Button startGameButton;
    public Button[] levelButtons = [];
    public Label scoreText, resultText;

    protected override void OnStart() => startGameButton.OnClick(ShowLevelPanel);

    public void ShowLevelPanel() => levelPanel.Open(back: () => startPanel.Open());

    public void UpdateScore(int score)
    {
        scoreText.SetText($"{score}");
        resultText.SetText($"得了 {score} 分");
    }
}
