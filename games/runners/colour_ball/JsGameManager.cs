namespace Whale.Runners.ColourBall;

/// <summary>Leads through the game: what state it is in, how fast the ball is, and how far it came.</summary>
public sealed class JsGameManager : Single<JsGameManager>
{
    public JsPlayerController playerController;
    public JsUIManager uiManager;
    public JsTrackGenerator trackGenerator;
    public JsSimpleCameraFollow follower;

    public float initialSpeed = 10;
    public float maxSpeed = 30;
    public float speedIncreaseRate = 0.1f;
    public Color greenColor = new(0, 1, 0);
    public Color blueColor = new(0, 0, 1);
    public Color purpleColor = new(0.5f, 0, 0.5f);
    public bool enableBackKeyHandling = true;
    public float backKeyDoubleClickTime = 2;

    /// <summary>Seconds in which the end is seen before the result covers it.</summary>
    const float Farewell = 0.9f;

    int ballGroupCounter;
    double lastBackKeyTime = double.NegativeInfinity;

    public GameState CurrentState { get; private set; }
    public float currentSpeed { get; private set; }
    public float distance { get; private set; }

    /// <summary>How many rows were hit in this run, and one more. Each one sounds a step higher.</summary>
    public int scoreMultiplier
    {
        get;
        private set
        {
            field = value;
            if (JsAudioManager.Instance is { } audio) audio.ballCollisionClip = Sounds.Combo((value - 1) % 10 + 1);
        }
    }

    /// <summary>The colours of the game, whether a manager runs or not.</summary>
    public static Color[] Colors => Instance is { } game
        ? [game.greenColor, game.blueColor, game.purpleColor]
        : [new(0, 1, 0), new(0, 0, 1), new(0.5f, 0, 0.5f)];

    /// <summary>Numbers the rows of target balls of a run.</summary>
    public int GetNextBallGroupId() => ++ballGroupCounter;

    protected override void OnStart() => ResetGame();

    /// <summary>Back to the main menu.</summary>
    public void ResetGame()
    {
        CurrentState = GameState.MainMenu;
        ResetRun();
        uiManager.ShowMainMenuPanel();
    }

    public void StartGame() => Go();

    public void RestartGame()
    {
        foreach (var effect in World.FindAll<Shards>()) effect.Node.Destroy();
        ResetRun();
        follower.ResetCameraPosition();
        Go();
    }

    public void PauseGame()
    {
        if (CurrentState != GameState.Playing) return;
        CurrentState = GameState.Paused;
        playerController.StopMoving();
        trackGenerator.StopGeneration();
        uiManager.ShowPausePanel();
        Log.Info("游戏已暂停");
    }

    public void ResumeGame()
    {
        if (CurrentState != GameState.Paused) return;
        Go();
        Log.Info("游戏已恢复");
    }

    public void GameOver()
    {
        CurrentState = GameState.GameOver;
        playerController.StopMoving();
        if (JsAudioManager.Instance is { } audio) audio.PlayGameOverSound();
        After(Farewell, ShowResult);
    }

    void ShowResult() => uiManager.ShowGameOverPanel(distance);

    public void IncreaseScoreMultiplier()
    {
        scoreMultiplier++;
        uiManager.ShowComboText(scoreMultiplier);
    }

    protected override void OnUpdate()
    {
        if (CurrentState != GameState.Playing) return;
        distance += currentSpeed * Time.Delta;
        uiManager.UpdateDistanceText(distance);
        if (currentSpeed < maxSpeed) currentSpeed = MathF.Min(currentSpeed + speedIncreaseRate * Time.Delta, maxSpeed);
        playerController.UpdateSpeed(currentSpeed);
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) PauseGame();
    }

    protected override void OnPause(bool paused)
    {
        if (paused) PauseGame();
    }

    protected override bool OnBack()
    {
        if (!enableBackKeyHandling) return false;
        switch (CurrentState)
        {
            case GameState.MainMenu when Time.Now - lastBackKeyTime < backKeyDoubleClickTime:
                World.Leave();
                break;
            case GameState.MainMenu:
                lastBackKeyTime = Time.Now;
                uiManager.ShowExitHint();
                break;
            case GameState.Playing: PauseGame(); break;
            case GameState.Paused: ResumeGame(); break;
            case GameState.GameOver: ResetGame(); break;
        }
        return true;
    }

    void ResetRun()
    {
        Cancel(ShowResult);
        (scoreMultiplier, distance, currentSpeed, ballGroupCounter) = (1, 0, initialSpeed, 0);
        playerController.ResetPlayer();
        trackGenerator.ResetTrack();
    }

    void Go()
    {
        CurrentState = GameState.Playing;
        uiManager.ShowGamePanel();
        playerController.UpdateSpeed(currentSpeed);
        playerController.StartMoving();
        trackGenerator.StartGeneration();
    }
}
