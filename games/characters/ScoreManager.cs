namespace Whale.Characters;

/// <summary>The points of a run and the best that any run had. Call <see cref="Reset"/> when a run begins.</summary>
public sealed class ScoreManager : Single<ScoreManager>
{
    const string HIGHSCORE = "HIGHSCORE";

    public int Score { get; private set; }
    public int HighScore => Settings.GetInt(HIGHSCORE);

    /// <summary>Whether the last points were a new best.</summary>
    public bool HasNewHighScore { get; private set; }

    public Signal<int> ScoreUpdated { get; } = new();

    public void Reset()
    {
        (Score, HasNewHighScore) = (0, false);
        ScoreUpdated.Raise(Score);
    }

    public void AddScore(int amount)
    {
        Score += amount;
        HasNewHighScore = Score > HighScore;
        if (HasNewHighScore)
        {
            Settings.Set(HIGHSCORE, Score);
            Settings.Save();
        }
        ScoreUpdated.Raise(Score);
    }
}
