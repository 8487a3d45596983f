namespace Whale.Shooters.EscapeShooter;

/// <summary>
/// Each star that gets out is a point and makes the launcher turn faster; each fifth point brings the next ring. One that hits the
/// ring ends the round, and soon the next one begins by itself.
/// </summary>
public sealed class TcGameManager : Component
{
    const int PointsForLevel = 5;

    /// <summary>Of the launcher, in degrees a second.</summary>
    public float baseRotationSpeed = 30;

    /// <summary>Seconds from a failure to the new round.</summary>
    public float failureRestartDelay = 1.5f;

    public TcLauncher launcher;
    public TcUIManager uiManager;

    /// <summary>One for each difficulty.</summary>
    public Template[] obstaclePrefabs = Rings.All;

    TcObstacle? currentObstacle;

    public int currentScore { get; private set; }

    /// <summary>From 1.</summary>
    public int currentDifficulty { get; private set; }

    /// <summary>While it is so, taps shoot.</summary>
    public bool isGameActive { get; private set; }

    protected override void OnStart() => uiManager.startButton.OnClick(StartGame);

    void StartGame()
    {
        uiManager.gamePanel.Open(back: ShowStart);
        RestartGame();
    }

    void ShowStart()
    {
        StopGame();
        Clear();
        uiManager.startPanel.Open();
    }

    void RestartGame()
    {
        Clear();
        (currentScore, isGameActive, launcher.isRotating, launcher.rotationSpeed) = (0, true, true, baseRotationSpeed);
        uiManager.UpdateScore(0);
        SetDifficulty(1);
    }

    void StopGame() => (isGameActive, launcher.isRotating) = (false, false);

    /// <summary>The stars of the last round leave the sky.</summary>
    void Clear()
    {
        CancelAll();
        foreach (var thing in Node.Children) thing.Destroy();
    }

    void SetDifficulty(int difficulty)
    {
        currentDifficulty = difficulty;
        uiManager.UpdateDifficulty(difficulty);
        if (currentObstacle) currentObstacle.Leave();
        currentObstacle = obstaclePrefabs[difficulty - 1].Make(Node).Get<TcObstacle>();
    }

    protected override void OnUpdate()
    {
        var isTapped = Input.WasPointerPressed && !World.Pointer.IsOverInterface;
        if (isGameActive && (isTapped || Input.WasPressed(Key.Space))) launcher.FireBullet(Node);
    }

    public void AddScore()
    {
        currentScore++;
        uiManager.UpdateScore(currentScore);
        uiManager.PlayScoreAnimation();
        Sound.Play(Sounds.Combo((currentScore - 1) % PointsForLevel + 1));
        launcher.rotationSpeed = baseRotationSpeed + currentScore;

        var difficulty = Math.Min(currentScore / PointsForLevel + 1, obstaclePrefabs.Length);
        if (difficulty == currentDifficulty) return;
        SetDifficulty(difficulty);
        Sound.Play(Sounds.LevelUp);
    }

    public void GameOver()
    {
        StopGame();
        Sound.Play(Sounds.Wrong);
        ShakeScreen();
        launcher.Say("再来一次！");
        After(failureRestartDelay, RestartGame);
    }
}
