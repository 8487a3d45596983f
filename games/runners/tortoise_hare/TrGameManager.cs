namespace Whale.Runners.TortoiseHare;

/// <summary>Leads from the choice of the eye to the race, and shows all that runs and lies in the way to that eye alone.</summary>
public sealed class TrGameManager : Single<TrGameManager>
{
    const int MostHits = 2;

    /// <summary>Seconds in which one sees the hare on the tortoise before the panel covers them.</summary>
    const float Farewell = 1.6f;

    public Node? menuPanel, startPanel, gameOverPanel, gamePanel;
    public Button? startGameButton, restartButton, moveUpButton, moveDownButton;
    public Label? scoreText;
    public SoundClip? scoreSound, hitSound;

    public required TrTurtle currentTurtle;
    public required TrRabbit currentRabbit;
    public required TrObstacleSpawner obstacleSpawner;
    public required TrBackgroundScroller background;

    int score;
    int hitCount;

    public GameState currentState { get; private set; }

    protected override void OnStart()
    {
        startGameButton.OnClick(StartGame);
        restartButton.OnClick(StartGame);
        moveUpButton.OnPress(currentTurtle.MoveUp);
        moveDownButton.OnPress(currentTurtle.MoveDown);
        BackToMenu();
    }

    public void SetTheme(Eye eye)
    {
        currentTurtle.SeenBy(eye);
        currentRabbit.SeenBy(eye);
        (obstacleSpawner.eye, background.trainedEye) = (eye, eye);
        startPanel.Open();
    }

    void StartGame()
    {
        (currentState, score, hitCount) = (GameState.Playing, 0, 0);
        scoreText.SetText("Score: 0");
        gamePanel.Open(back: ShowResult);
        ShowRunners(true);
        obstacleSpawner.StartSpawning();
        currentTurtle.ResetTurtle();
        currentRabbit.ResetRabbit();
    }

    public void AddScore()
    {
        scoreText.SetText($"Score: {++score}");
        Sound.Play(scoreSound);
        currentTurtle.Say("+1", new Color(1, 1, 0));
    }

    public void OnTurtleHitObstacle()
    {
        if (currentState != GameState.Playing) return;
        Sound.Play(hitSound);
        ShakeScreen();
        currentTurtle.StartBlinking();
        currentRabbit.StartCatchup();
        if (++hitCount > MostHits) GameOver();
    }

    /// <summary>All stays where it is until the next race.</summary>
    public void GameOver()
    {
        currentState = GameState.GameOver;
        Sound.Play(Sounds.Lose);
        currentRabbit.LeapOnto(currentTurtle.Node);
        After(Farewell, ShowResult);
    }

    void ShowResult()
    {
        Cancel(ShowResult);
        currentState = GameState.GameOver;
        gameOverPanel.Open(back: BackToMenu);
    }

    void BackToMenu()
    {
        currentState = GameState.Menu;
        obstacleSpawner.ReturnObstacles();
        ShowRunners(false);
        menuPanel.Open();
    }

    void ShowRunners(bool areShown) => currentTurtle.Node.IsActive = currentRabbit.Node.IsActive = areShown;
}
