namespace Whale.Shooters.EscapeShooter;

/// <summary>What is read, and the button that begins it all.</summary>
public sealed class TcUIManager : Component
{
    public Node startPanel, gamePanel;
    public Button startButton;
    public Label scoreText, difficultyText;

    public void UpdateScore(int score) => scoreText.SetText($"分数: {score}");
    public void UpdateDifficulty(int difficulty) => difficultyText.SetText($"难度: {difficulty}");

    public void PlayScoreAnimation() => scoreText.Pop();
}
