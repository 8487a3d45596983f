namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>A game lasts until the child has enough points or the time is over.</summary>
public sealed class xxlGameManager : Component
{
    const int TargetScore = 1000;
    const int ScorePerTile = 10;

    /// <summary>What each wave of a chain adds, in shares of the points of the first.</summary>
    const float ComboBonus = 0.5f;

    const float GameTime = 180;

    /// <summary>The end is seen before the panel covers it.</summary>
    const float WinDelay = 1.2f;

    public xxlGridManager gridManager;
    public xxlUIManager ui;

    int currentScore;

    public int comboCount { get; private set; }
    public bool isGameActive { get; private set; }

    public void StartGame()
    {
        StopRoutines();
        (currentScore, comboCount, isGameActive) = (0, 0, true);
        ui.ShowGamePanel();
        ui.UpdateScore(0, TargetScore);
        ui.clock.Begin(GameTime, WinGame);
        gridManager.InitializeGrid();
    }

    /// <summary>Tells how many points the tiles were worth: none after the end.</summary>
    public int AddScore(int tiles)
    {
        if (!isGameActive) return 0;
        var points = (int)MathF.Round((1 + ComboBonus * comboCount++) * ScorePerTile * tiles);
        currentScore += points;
        ui.UpdateScore(currentScore, TargetScore);
        if (currentScore >= TargetScore) WinGame();
        return points;
    }

    public void ResetCombo() => comboCount = 0;

    void WinGame()
    {
        isGameActive = false;
        ui.clock.Stop();
        Run(ShowEnd());
    }

    IEnumerator<Wait> ShowEnd()
    {
        var isWon = currentScore >= TargetScore;
        Sound.Play(isWon ? Sounds.Win : Sounds.LevelUp);
        if (isWon) Celebrate();
        yield return Wait.Seconds(WinDelay);
        ui.ShowWinPanel(isWon, currentScore);
    }
}
