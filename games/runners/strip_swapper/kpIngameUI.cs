namespace Whale.Runners.StripSwapper;

/// <summary>Counts a point for each second of a run, and more for each coin.</summary>
public sealed class kpIngameUI : Component
{
    const int coinValue = 10;

    public Label currentScore, gameOverText;

    public int score { get; private set; }

    public void BeginScore()
    {
        EndScore();
        Add(-score);
        Every(1, AddScore);
    }

    public void EndScore() => CancelAll();

    public void AddCoinScore() => Add(coinValue);

    void AddScore() => Add(1);

    void Add(int points)
    {
        score += points;
        currentScore.Text = $"分数: {score}";
        gameOverText.Text = $"YOUR SCORE: {score}";
    }
}
