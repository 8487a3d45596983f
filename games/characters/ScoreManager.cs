namespace Whale.Characters;

/// <summary>The points of a run and the best that any run had. Call <see cref="Reset"/> when a run begins.</summary>
public sealed class ScoreManager : Singleton<ScoreManager>
{
    const string HIGHSCORE = "HIGHSCORE";

    public int Score { get; private set; }
    public int HighScore => Settings.GetInt(HIGHSCORE);

    /// <summary>Whether the run has beaten the best one before it.</summary>
    public bool HasNewHighScore => Game.IsRecord;

    public Signal<int> ScoreUpdated { get; } = new();

    Game Game => World.Find<Game>()!;

    public void Reset()
    {
        Score = 0;
        ScoreUpdated.Raise(Score);
    }

    public void AddScore(int amount)
    {
        Score += amount;
        Game.SaveBest(HIGHSCORE, Score);
        ScoreUpdated.Raise(Score);
    }
}
