namespace Whale.Runners.FruitJumper;

/// <summary>Leads through the game. Each run has another fruit.</summary>
public sealed class ggtgGameManager : Component
{
    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.4f;

    public Template[] fruits = [];
    public Collider platform;
    public ggtgObstacleSpawner ObstacleSpawner;
    public ggtgCoinSpawner CoinSpawner;
    public ggtgScoreManager ScoreManager;
    public Node mainMenuPanel, gamePanel, gameOverPanel;
    public Button startGameButton, restartButton, jumpButton;
    public Label finalScoreText;

    public GameState CurrentState { get; private set; }

    public ggtgPlayerController? currentFruit { get; private set; }

    protected override void OnStart()
    {
        startGameButton.OnClick(StartGame);
        restartButton.OnClick(StartGame);
        jumpButton.OnClick(JumpOnceMore);
    }

    void StartGame()
    {
        Clear();
        CurrentState = GameState.Playing;
        SpawnFruit();
        ScoreManager.ResetScore();
        ObstacleSpawner.StartSpawning();
        CoinSpawner.StartSpawning();
        gamePanel.Open(back: ExitGameScene);
    }

    void SpawnFruit()
    {
        var top = new Vector3(platform.Bounds.Middle.X, platform.Bounds.Max.Y + 0.6f, 0);
        currentFruit = Random.Pick(fruits).Make(Node, top).Get<ggtgPlayerController>()!;
        currentFruit.game = this;
    }

    /// <summary>The press of the button was a jump already, as it is everywhere: one tap on it makes both.</summary>
    void JumpOnceMore()
    {
        if (currentFruit && CurrentState == GameState.Playing) currentFruit.Jump();
    }

    /// <summary>For a ball that is past the fruit.</summary>
    public void AddScore()
    {
        if (CurrentState != GameState.Playing) return;
        ScoreManager.AddScore(1);
        Sound.Play(Sounds.Pop, 0.6f);
    }

    public void GameOver()
    {
        CurrentState = GameState.GameOver;
        ObstacleSpawner.StopSpawning();
        CoinSpawner.StopSpawning();
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        After(Farewell, ShowResult);
    }

    void ShowResult()
    {
        finalScoreText.Text = $"最终分数: {ScoreManager.CurrentScore}";
        gameOverPanel.Open(back: ExitGameScene);
        if (ScoreManager.IsBest) Celebrate();
    }

    void ExitGameScene()
    {
        Clear();
        CurrentState = GameState.MainMenu;
        mainMenuPanel.Open();
    }

    void Clear()
    {
        CancelAll();
        ObstacleSpawner.ClearObstacles();
        CoinSpawner.ClearCoins();
        if (currentFruit) currentFruit.Node.Destroy();
    }
}
