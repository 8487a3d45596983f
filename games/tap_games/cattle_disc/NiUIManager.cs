namespace Whale.TapGames.CattleDisc;

/// <summary>What is read before, during and after a round.</summary>
public sealed class NiUIManager : Component
{
    const int SmallestCombo = 3;

    public Node startPanel, gamePanel, gameOverPanel;
    public Button startButton, restartButton;
    public Label scoreText, comboText, finalText;

    public void UpdateTexts(int score, int combo)
    {
        scoreText.Text = $"分数: {score}";
        comboText.Text = $"连击: {combo}";
        comboText.Node.IsActive = combo >= SmallestCombo;
        if (combo > 0) scoreText.Pop();
    }

    public void ShowGameOver(int score, Action back)
    {
        finalText.Text = $"得了 {score} 分！";
        gameOverPanel.Open(back);
    }
}
