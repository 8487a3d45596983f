namespace Whale.Shooters.Archer;

/// <summary>What is read during a game and after it.</summary>
public sealed class BwUIManager
{
    public Node? startPanel, gamePanel, losePanel;
    public Button? startButton, restartButton;
    public Label? levelText, scoreText, winText, finalText;

    public void ShowGamePanel(int level, int score)
    {
        levelText.SetText($"关卡: {level}");
        UpdateScore(score);
        winText.SetText("");
        gamePanel.Open();
    }

    public void UpdateScore(int score) => scoreText.SetText($"分数: {score}");

    public void ShowWin(int level, int bonus)
    {
        winText.SetText($"第{level}关过啦！ +{bonus}");
        if (winText) winText.Pop(1.3f);
    }

    public void ShowLosePanel(int level, int score)
    {
        finalText.SetText($"到了第{level}关，得了{score}分");
        losePanel.Open();
    }
}
