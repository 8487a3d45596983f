namespace Whale.TapGames.ProtectCat;

/// <summary>The panels before and after a round, and the best score.</summary>
public sealed class BaohuGameUIManager : Component
{
    const string BestScoreSetting = "BestScore";

    public Node startPanel, gamePanel, endPanel;
    public Button startGameButton, restartGameButton;
    public Label finalScoreText, bestScoreText;

    public void ShowEndPanel(int score, Action back)
    {
        finalScoreText.Text = $"本局得分: {score}秒";
        UpdateBestScore(score);
        endPanel.Open(back);
    }

    void UpdateBestScore(int score)
    {
        var best = Settings.GetInt(BestScoreSetting);
        if (score > best)
        {
            best = score;
            Settings.Set(BestScoreSetting, best);
            Settings.Save();
            Celebrate();
        }
        bestScoreText.Text = $"最高分: {best}秒";
    }
}
