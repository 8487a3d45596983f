namespace Whale.Shooters.Crosshair;

public sealed class PsScoreManager : Component
{
    /// <summary>Score at the start of a round.</summary>
    public int initialScore;

    /// <summary>Text of the label, with {0} for the score.</summary>
    public string scoreFormat = "分数: {0}";

    public Label scoreText;

    public int currentScore { get; private set; }

    public void ResetScore()
    {
        currentScore = initialScore;
        UpdateScoreDisplay();
    }

    public void AddScore(int points)
    {
        currentScore += points;
        UpdateScoreDisplay();
        scoreText.PunchScale();
    }

    void UpdateScoreDisplay() => scoreText.Text = string.Format(scoreFormat, currentScore);
}
