namespace Whale.Jumps.FallingFloors;

/// <summary>Counts the floors that the panda has left behind, and its coins. These lie below the node.</summary>
public sealed class NsGameManager : Game
{
    const float coinSpawnCooldown = 4;

    /// <summary>From so many floors a hand shows the way.</summary>
    const int ShownFloors = 3;

    public NsPlayer player;
    public NsPlatformGenerator platformGenerator;
    public Template coin;
    public Node gameOverPanel;
    public Label scoreText, coinText, finalScoreText, finalCoinText;

    int learned;
    Button? way;
    Node? hand;

    public int currentScore { get; private set; }
    public int currentCoins { get; private set; }

    protected override void OnCreate() => player.Died = GameOver;

    protected override void Prepare()
    {
        foreach (var coin in Node.Children) coin.Destroy();
        (currentScore, currentCoins, way) = (0, 0, null);
        ShowCounts();
        platformGenerator.Clear();
        player.Rest();
    }

    protected override void Begin()
    {
        platformGenerator.StartGeneration();
        player.Begin();
    }

    /// <summary>Nothing moves until the panda has left the first floor.</summary>
    void SetOff()
    {
        platformGenerator.Rise();
        Every(coinSpawnCooldown, SpawnCoin);
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        platformGenerator.Advance(currentScore);
        foreach (var floor in platformGenerator.Floors)
            if (floor.IsPassed(player)) AddScore();
        if (learned < ShownFloors) ShowWay();
    }

    /// <summary>The hand holds the arrow towards the next floor until the panda falls.</summary>
    void ShowWay()
    {
        var next = platformGenerator.FloorBelow(player);
        var arrow = next && !player.figure.IsInAir ? player.WayTo(next) : null;
        if (arrow == way) return;
        if (hand) hand.Destroy();
        if (arrow) hand = PointAt(arrow, isTime: () => true);
        way = arrow;
    }

    void AddScore()
    {
        if (currentScore++ == 0) SetOff();
        learned++;
        ShowCounts();
        scoreText.Pop();
    }

    void SpawnCoin()
    {
        var place = new Vector3(Random.Range(-NsPlatformGenerator.Reach, NsPlatformGenerator.Reach), platformGenerator.Below, 0);
        var made = coin.Make(Node, place).Get<NsCoin>()!;
        (made.moveSpeed, made.Collected) = (platformGenerator.platformSpeed, AddCoin);
    }

    void AddCoin()
    {
        currentCoins++;
        ShowCounts();
        coinText.Pop();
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
        Lose(gameOverPanel, who: player);
    }

    /// <summary>Who has had enough sees how far it was.</summary>
    protected override void GoBack()
    {
        platformGenerator.StopGeneration();
        player.Rest();
        End(gameOverPanel, after: 0);
    }
}
