namespace Whale.TapGames.Snake;

/// <summary>What is read before, during and after a game.</summary>
public sealed class SnUIManager : Component
{
    const float LevelUpSeconds = 2;

    public Node startPanel, gamePanel, gameOverPanel;
    public Button startButton, restartButton;
    public Label scoreText, levelDisplayText, finalText;

    /// <summary>Is seen for a moment when a level begins.</summary>
    public Label levelText;

    protected override void OnStart() => HideLevelUp();

    public void ShowGame(Action back)
    {
        HideLevelUp();
        gamePanel.Open(back);
    }

    public void UpdateScore(int score)
    {
        scoreText.Text = $" {score}";
        scoreText.Pop();
    }

    public void UpdateLevelDisplay(int level) => levelDisplayText.Text = $"Level: {level}";

    public void ShowLevelUp(int level)
    {
        levelText.Text = $"Level {level}";
        levelText.Node.Show();
        levelText.Pop(1.4f);
        Sound.Play(Sounds.LevelUp);
        Celebrate();
        Cancel(HideLevelUp);
        After(LevelUpSeconds, HideLevelUp);
    }

    void HideLevelUp() => levelText.Node.Hide();

    public void ShowGameOver(int score, Action back)
    {
        finalText.Text = $"吃了 {score} 个果子！";
        gameOverPanel.Open(back);
    }
}
