namespace Whale.Characters;

/// <summary>Points of the current run, and the best score of all runs. Call <see cref="Reset"/> at the start of a run.</summary>
public sealed class ScoreManager : Singleton<ScoreManager>
{
    const string HIGHSCORE = "HIGHSCORE";

    public int Score { get; private set; }

    /// <summary>The best score, which all games with characters share.</summary>
    public int HighScore => Settings.GetInt(HIGHSCORE);

    /// <summary>Whether the current run has beaten the previous best score.</summary>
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
