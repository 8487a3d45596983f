namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>
/// Counts the points. A round ends when the child reaches the target score, or when the time is up. The child wins in both cases.
/// </summary>
public sealed class xxlGameManager : Game
{
    /// <summary>Score at which the round ends.</summary>
    public int targetScore = 1000;

    /// <summary>Points for each cleared tile.</summary>
    public int scorePerMatch = 10;

    /// <summary>Factor for the points of a combo's second step. If it is 1.5, the factors of the next steps are 2, 2.5 and so on.</summary>
    public float comboMultiplier = 1.5f;

    /// <summary>Longest duration of a round, in seconds.</summary>
    public float gameTime = 180;

    // Colours of the progress bar when it is empty and when it is full.
    public Color startColor = Theme.Coral;
    public Color endColor = Theme.Green;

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
        clock.Begin(gameTime, End);
        gridManager.InitializeGrid();
    }

    /// <summary>
    /// Adds the points for cleared tiles to the score, and returns them. Ends the round if the child has reached the target score. After
    /// the end of a round it returns 0.
    /// </summary>
    public int AddScore(int tileCount)
    {
        if (!IsPlaying) return 0;
        var factor = 1 + (comboMultiplier - 1) * comboCount;
        var points = (int)MathF.Round(factor * scorePerMatch * tileCount);
        comboCount++;
        currentScore += points;
        ShowScore();
        goalPicture.PunchScale();
        if (currentScore >= targetScore) End();
        return points;
    }

    public void ResetCombo() => comboCount = 0;

    void ShowScore()
    {
        scoreText.Text = $"{currentScore} / {targetScore}";
        progressBar.Fraction = MathF.Min(1, (float)currentScore / targetScore);
        progressBar.Color = Color.Lerp(startColor, endColor, progressBar.Fraction);
    }

    void End()
    {
        var isTargetReached = currentScore >= targetScore;
        winTitle.Text = isTargetReached ? "太棒了！" : "时间到！";
        winPicture.Art = isTargetReached ? goalPicture.Art : Art.Emoji("hourglass-done");
        winText.Text = $"你得了 {currentScore} 分！";
        Win(winPanel);
    }
}
