namespace Whale.Shooters.BlockShooter;

/// <summary>Pages, and the score of the round.</summary>
public sealed class BlUIManager : Component
{
    public Node startPanel, gamePanel, gameOverPanel;
    public Button startGameButton, restartGameButton;
    public Label scoreText, finalScoreText;

    public void UpdateScoreDisplay(int score)
    {
        scoreText.SetText($"{score}");
        if (score > 0) scoreText.Pop();
    }

    public void ShowGameOverPanel(int score, Action back)
    {
        finalScoreText.SetText($"喷没了 {score} 个方块！");
        gameOverPanel.Open(back);
    }
}
