namespace Whale.Runners.FruitJumper;

/// <summary>Counts the points of a run, and keeps the most that there ever were.</summary>
public sealed class ggtgScoreManager : Component
{
    const string HighScoreSetting = "HighScore";

    public Label scoreText;

    public int CurrentScore { get; private set; }

    /// <summary>Whether no run before had as many.</summary>
    public bool IsBest { get; private set; }

    public void ResetScore()
    {
        (CurrentScore, IsBest) = (0, false);
        ShowScore();
    }

    public void AddScore(int points)
    {
        CurrentScore += points;
        ShowScore();
        scoreText.Pop();
        if (CurrentScore <= Settings.GetInt(HighScoreSetting)) return;
        IsBest = true;
        Settings.Set(HighScoreSetting, CurrentScore);
        Settings.Save();
    }

    void ShowScore() => scoreText.Text = $"分数: {CurrentScore}";
}
