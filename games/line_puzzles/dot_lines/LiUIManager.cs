namespace Whale.LinePuzzles.DotLines;

/// <summary>What is read and pressed around the board.</summary>
public sealed class LiUIManager : Component
{
    public required Node startPanel, gamePanel, gameOverPanel, levelCompleteImage;
    public required Label levelText;
    public required Clock clock;

    /// <summary>Two lead to the level that was played last: one from the end of the time, one at any moment.</summary>
    public required Button startGameButton, restartGameButton, restartLevelButton;

    public void ShowStartPanel() => startPanel.Open();
    public void ShowGameOverPanel() => gameOverPanel.Open();

    public void ShowGamePanel(int level)
    {
        gamePanel.Open();
        levelCompleteImage.Hide();
        levelText.Text = $"第{level}关";
    }

    public void ShowLevelCompleteImage()
    {
        levelCompleteImage.Show();
        levelCompleteImage.Pop();
        Sound.Play(Sounds.Win);
        Celebrate();
    }
}
