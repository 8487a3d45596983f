namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>Keeps the best score, and writes it at most every two seconds while it rises.</summary>
public sealed class HdScoreManager : Component
{
    const string HIGH_SCORE_KEY = "HdWatermelonHighScore";
    const float SAVE_INTERVAL = 2;

    public int highScore => Settings.GetInt(HIGH_SCORE_KEY);

    public void UpdateScore(int score)
    {
        if (score <= highScore) return;
        Settings.Set(HIGH_SCORE_KEY, score);
        if (IsWaiting(Settings.Save)) return;
        Settings.Save();
        After(SAVE_INTERVAL, Settings.Save);
    }
}
