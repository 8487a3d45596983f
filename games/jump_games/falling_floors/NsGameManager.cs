namespace Whale.Jumps.FallingFloors;

/// <summary>Counts the platforms that the panda has passed, and its coins. The coins on the screen are children of this node.</summary>
public sealed class NsGameManager : Game
{
    /// <summary>
    /// Size of the screenshot on the result page, in screen points. It is large enough to show the platforms near the panda.
    /// </summary>
    static readonly Vector2 ViewSize = new(900, 480);

    /// <summary>Seconds until the next coin appears.</summary>
    public float coinSpawnCooldown = 4;

    /// <summary>No coin appears while there are already this many.</summary>
    public int maxCoinCount = 5;

    public NsPlayer player;
    public NsPlatformGenerator platformGenerator;

    /// <summary>Template of the coins.</summary>
    public Template coin;

    public Node gameOverPanel;
    public Label scoreText, coinText, finalScoreText, finalCoinText;

    /// <summary>Number of platforms that the panda has passed.</summary>
    public int currentScore { get; private set; }

    public int currentCoins { get; private set; }

    protected override SoundClip RoundMusic => Tunes.Teahouse;

    protected override void OnCreate() => player.Died = GameOver;

    protected override void ResetRound()
    {
        foreach (var oldCoin in Node.Children) oldCoin.Destroy();
        currentScore = 0;
        currentCoins = 0;
        ShowCounts();
        platformGenerator.Clear();
        player.ResetPlayer();
    }

    protected override void Begin()
    {
        platformGenerator.StartGeneration();
        player.Begin();
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        platformGenerator.Advance(currentScore);
        foreach (var platform in platformGenerator.Platforms)
        {
            if (platform.TryPass(player)) AddScore();
        }
        ShowNextArrow();
    }

    void AddScore()
    {
        var isFirstPlatform = currentScore == 0;
        currentScore++;
        if (isFirstPlatform) SetOff();
        ShowCounts();
        scoreText.PunchScale();
    }

    /// <summary>Lets the platforms rise, after the panda has left the first one.</summary>
    void SetOff()
    {
        platformGenerator.Rise();
        Every(coinSpawnCooldown, SpawnCoin);
    }

    /// <summary>Lets the guide hand hold the arrow button that leads to the next platform, unless the panda is gliding.</summary>
    void ShowNextArrow()
    {
        if (player.figure.IsInAir) return;
        var nextPlatform = platformGenerator.PlatformBelow(player);
        if (!nextPlatform) return;
        // The child may also lead the panda with a finger. So the hand points at the icon, where any touch counts as following it. If it
        // pointed at the button itself, only presses of the button would count.
        var arrowIcon = player.ArrowTo(nextPlatform).Icon();
        ShowGuideHand(arrowIcon, HandGesture.Hold);
    }

    // ---- Coins ----

    void SpawnCoin()
    {
        if (Node.Children.Count >= maxCoinCount) return;
        var x = Random.Range(platformGenerator.leftBoundary, platformGenerator.rightBoundary);
        var newCoin = coin.Instantiate(Node, new(x, platformGenerator.SpawnY, 0)).Get<NsCoin>()!;
        newCoin.moveSpeed = platformGenerator.platformSpeed;
        newCoin.Collected = () => AddCoins(newCoin.value);
    }

    void AddCoins(int amount)
    {
        currentCoins += amount;
        ShowCounts();
        coinText.PunchScale();
        Sound.Play(Sounds.Coin);
    }

    void ShowCounts()
    {
        scoreText.Text = $"层数: {currentScore}";
        coinText.Text = $"金币: {currentCoins}";
        finalScoreText.Text = $"最终层数: {currentScore}";
        finalCoinText.Text = $"金币: {currentCoins}";
    }

    // ---- The end of a round ----

    void GameOver()
    {
        platformGenerator.StopGeneration();
        ShakeScreen();
        Lose(gameOverPanel, closeUpOf: player, closeUpSize: ViewSize);
    }

    /// <summary>Ends the round early, and shows the result.</summary>
    protected override void GoBack()
    {
        platformGenerator.StopGeneration();
        player.ResetPlayer();
        End(gameOverPanel, after: 0);
    }
}
