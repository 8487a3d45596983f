namespace Whale.Shooters.Crosshair;

public sealed class PsScoreManager : Component
{
    public Label scoreText;

    public int currentScore { get; private set; }

    public void ResetScore()
    {
        currentScore = 0;
        UpdateScoreDisplay();
    }

    public void AddScore(int points)
    {
        currentScore += points;
        UpdateScoreDisplay();
        scoreText.PunchScale();
    }

    void UpdateScoreDisplay() => scoreText.Text = $"分数: {currentScore}";
}
