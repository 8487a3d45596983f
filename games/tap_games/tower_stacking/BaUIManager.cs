namespace Whale.TapGames.TowerStacking;

/// <summary>What is read before, during and after a game.</summary>
public sealed class BaUIManager : Component
{
    /// <summary>What a builder is called who has so many floors.</summary>
    static readonly (int requiredLevel, string title)[] Achievements =
        [(50, "建筑大师"), (20, "摩天大楼专家"), (10, "高楼建筑师"), (5, "建筑学徒"), (1, "新手建筑师"), (0, "再来一次，会更高！")];

    public Node menuPanel, gamePanel, gameOverPanel;
    public Button startButton, restartButton;
    public Label currentLevelText, highestLevelText, finalScoreText, achievementText;

    public void ShowGameUI(Action back) => gamePanel.Open(back);

    public void UpdateLevelText(int currentLevel, int highestLevel)
    {
        currentLevelText.Text = $"当前层数: {currentLevel}";
        highestLevelText.Text = $"历史最高: {highestLevel}";
        if (currentLevel == 0) return;
        currentLevelText.Pop();
        Sound.Play(Sounds.LevelUp);
    }

    public void ShowGameOverUI(int finalScore, Action back)
    {
        finalScoreText.Text = $"你建造了 {finalScore} 层楼！";
        achievementText.Text = Achievements.First(one => finalScore >= one.requiredLevel).title;
        gameOverPanel.Open(back);
    }
}
