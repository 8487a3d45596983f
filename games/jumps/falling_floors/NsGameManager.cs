namespace Whale.Jumps.FallingFloors;

/// <summary>Counts the floors that the panda has left behind, and its coins. These lie below the node.</summary>
public sealed class NsGameManager : Component
{
    const float coinSpawnCooldown = 4;
    const float CoinStart = -6;

    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.4f;

    public NsPlayer player;
    public NsPlatformGenerator platformGenerator;
    public Template coin;
    public Node mainMenuPanel, gamePanel, gameOverPanel;
    public Button startButton, restartButton;
    public Label scoreText, coinText, finalScoreText, finalCoinText;

    public int currentScore { get; private set; }
    public int currentCoins { get; private set; }

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        restartButton.OnClick(StartGame);
        player.Died = GameOver;
        IsEnabled = false;
    }

    void StartGame()
    {
        foreach (var coin in Node.Children) coin.Destroy();
        (currentScore, currentCoins) = (0, 0);
        ShowCounts();
        platformGenerator.StartGeneration();
        player.Begin();
        Every(coinSpawnCooldown, SpawnCoin);
        gamePanel.Open(back: GiveUp);
        IsEnabled = true;
    }

    protected override void OnUpdate()
    {
        platformGenerator.Advance(currentScore);
        foreach (var floor in platformGenerator.Floors)
            if (floor.IsPassed(player)) AddScore();
    }

    void AddScore()
    {
        currentScore++;
        ShowCounts();
        scoreText.Pop();
    }

    void SpawnCoin()
    {
        var made = coin.Make(Node, new(Random.Range(-NsPlatformGenerator.Reach, NsPlatformGenerator.Reach), CoinStart, 0)).Get<NsCoin>()!;
        (made.moveSpeed, made.Collected) = (platformGenerator.platformSpeed, AddCoin);
    }

    void AddCoin()
    {
        currentCoins++;
        ShowCounts();
        coinText.Pop();
        Sound.Play(Sounds.Coin);
    }

    void ShowCounts() => (scoreText.Text, coinText.Text) = ($"层数: {currentScore}", $"金币: {currentCoins}");

    void GameOver()
    {
        Stop();
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        After(Farewell, ShowGameOver);
    }

    void Stop()
    {
        CancelAll();
        IsEnabled = false;
        platformGenerator.StopGeneration();
    }

    void GiveUp()
    {
        Stop();
        player.Rest();
        ShowGameOver();
    }

    void ShowGameOver()
    {
        (finalScoreText.Text, finalCoinText.Text) = ($"最终层数: {currentScore}", $"金币: {currentCoins}");
        gameOverPanel.Open(back: ShowMainMenu);
    }

    void ShowMainMenu()
    {
        player.Rest();
        mainMenuPanel.Open();
    }
}
