namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>
/// Counts the points. A round ends when the child reaches the target score, or when the time is up. The child wins in both cases.
/// </summary>
public sealed class xxlGameManager : Game
{
    const int TargetScore = 1000;
    const int ScorePerTile = 10;

    /// <summary>Bonus for each step of a combo, as a fraction of the usual points.</summary>
    const float ComboBonus = 0.5f;

    /// <summary>Longest duration of a round, in seconds.</summary>
    const float GameTime = 180;

    public xxlGridManager gridManager;

    public Node winPanel;

    public Label scoreText, winTitle, winText;
    public RoundClock clock;
    public Bar progressBar;
    public Picture goalPicture, winPicture;

    int currentScore;

    protected override SoundClip RoundMusic => Tunes.Carousel;

    /// <summary>Number of times that the current move has already cleared tiles.</summary>
    public int comboCount { get; private set; }

    protected override void ResetRound()
    {
        gridManager.Clear();
        currentScore = 0;
        comboCount = 0;
        ShowScore();
    }

    protected override void Begin()
    {
        clock.Begin(GameTime, End);
        gridManager.InitializeGrid();
    }

    /// <summary>
    /// Adds the points for cleared tiles to the score, and returns them. Ends the round if the child has reached the target score. After
    /// the end of a round it returns 0.
    /// </summary>
    public int AddScore(int tileCount)
    {
        if (!IsPlaying) return 0;
        var factor = 1 + ComboBonus * comboCount;
        var points = (int)MathF.Round(factor * ScorePerTile * tileCount);
        comboCount++;
        currentScore += points;
        ShowScore();
        goalPicture.PunchScale();
        if (currentScore >= TargetScore) End();
        return points;
    }

    public void ResetCombo() => comboCount = 0;

    void ShowScore()
    {
        scoreText.Text = $"{currentScore} / {TargetScore}";
        progressBar.Fraction = MathF.Min(1, (float)currentScore / TargetScore);
        progressBar.Color = Color.Lerp(Theme.Coral, Theme.Green, progressBar.Fraction);
    }

    void End()
    {
        var isTargetReached = currentScore >= TargetScore;
        winTitle.Text = isTargetReached ? "太棒了！" : "时间到！";
        winPicture.Art = isTargetReached ? goalPicture.Art : Art.Emoji("hourglass-done");
        winText.Text = $"你得了 {currentScore} 分！";
        Win(winPanel);
    }
}
