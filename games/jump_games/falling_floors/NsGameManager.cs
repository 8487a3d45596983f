namespace Whale.Jumps.FallingFloors;

/// <summary>Counts the platforms that the panda has passed, and its coins. The coins on the screen are children of this node.</summary>
public sealed class NsGameManager : Game
{
    const float coinSpawnCooldown = 4;

    /// <summary>
    /// Until the panda has passed this many platforms, it stops after each landing, so that the child learns to release the arrow button.
    /// </summary>
    const int CarefulPlatforms = 4;

    /// <summary>
    /// Size of the screenshot on the result page, in screen points. It is large enough to show the platforms near the panda.
    /// </summary>
    static readonly Vector2 ViewSize = new(900, 480);

    public NsPlayer player;
    public NsPlatformGenerator platformGenerator;
    public Template coin;
    public Node gameOverPanel;
    public Label scoreText, coinText, finalScoreText, finalCoinText;

    public int currentScore { get; private set; }
    public int currentCoins { get; private set; }

    protected override void OnCreate() => player.Died = GameOver;

    protected override void ResetRound()
    {
        foreach (var coin in Node.Children) coin.Destroy();
        (currentScore, currentCoins) = (0, 0);
        ShowCounts();
        platformGenerator.Clear();
        player.ResetPlayer();
    }

    protected override void Begin()
    {
        platformGenerator.StartGeneration();
        player.Begin();
    }

    /// <summary>Lets the platforms rise, after the panda has left the first one.</summary>
    void SetOff()
    {
        platformGenerator.Rise();
        Every(coinSpawnCooldown, SpawnCoin);
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        platformGenerator.Advance(currentScore);
        player.IsCareful = currentScore is > 0 and < CarefulPlatforms;
        foreach (var platform in platformGenerator.Platforms)
            if (platform.IsPassed(player)) AddScore();
        var next = player.figure.IsInAir ? null : platformGenerator.PlatformBelow(player);
        ShowGuideHand(next ? player.ArrowTo(next).Icon() : null, isTimeToPress: true);
    }

    void AddScore()
    {
        if (currentScore++ == 0) SetOff();
        ShowCounts();
        scoreText.PunchScale();
    }

    void SpawnCoin()
    {
        var position = new Vector3(Random.Range(-NsPlatformGenerator.Reach, NsPlatformGenerator.Reach), platformGenerator.Below, 0);
        var made = coin.Instantiate(Node, position).Get<NsCoin>()!;
        (made.moveSpeed, made.Collected) = (platformGenerator.platformSpeed, AddCoin);
    }

    void AddCoin()
    {
        currentCoins++;
        ShowCounts();
        coinText.PunchScale();
        Sound.Play(Sounds.Coin);
    }

    void ShowCounts()
    {
        (scoreText.Text, coinText.Text) = ($"层数: {currentScore}", $"金币: {currentCoins}");
        (finalScoreText.Text, finalCoinText.Text) = ($"最终层数: {currentScore}", $"金币: {currentCoins}");
    }

    void GameOver()
    {
        platformGenerator.StopGeneration();
        ShakeScreen();
        LoseUnlessRecord(gameOverPanel, victim: player, viewSize: ViewSize);
    }

    /// <summary>Ends the round early, and shows the result.</summary>
    protected override void GoBack()
    {
        platformGenerator.StopGeneration();
        player.ResetPlayer();
        End(gameOverPanel, after: 0);
    }
}
