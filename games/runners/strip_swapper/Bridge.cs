namespace Whale.Runners.StripSwapper;

/// <summary>An endless bridge. Everything that the monkey has passed is moved ahead of it again.</summary>
public sealed class Bridge : Component
{
    public const string CoinTag = "jinbi";

    public const float PlatformWidth = 24;
    public const float PlatformHeight = 0.6f;

    /// <summary>Number of obstacles of each kind. All obstacles are stones.</summary>
    const int poolCount = 3;

    /// <summary>
    /// As soon as the monkey has passed this many obstacles, a random one of them is used again. So their order changes.
    /// </summary>
    const int ObstaclesToPickFrom = 4;

    /// <summary>Minimum distance between a coin and an obstacle.</summary>
    const float MinObstacleDistance = 1.5f;

    /// <summary>Seconds between two checks of what the monkey has passed.</summary>
    const float checkPositionInterval = 0.6f;

    /// <summary>Distance from the monkey at which an object is off-screen, on either side.</summary>
    const float OffScreenDistance = 15;

    /// <summary>
    /// Minimum distance from the bridge's centre line to a stone above or below the bridge. The monkey can pass it on the other side.
    /// </summary>
    const float MinStoneDistance = 0.8f;

    /// <summary>A stone blocks both sides of the bridge if it is closer than this to the bridge's centre line.</summary>
    const float CentralZone = 0.3f;

    /// <summary>Number of coins on the bridge. They come in pairs.</summary>
    public int maxActiveCoins = 10;

    /// <summary>Distance between two pairs of coins.</summary>
    public float coinSpacing = 3;

    /// <summary>Distance from the start to the first obstacle.</summary>
    public float startOffset = 14;

    // Ranges of the distance between two obstacles (x), and of their height above the bridge's centre line (y). At distances below 9, a
    // child who has jumped over a stone has too little time before the next one.
    public Vector2 minDistance = new(9, -1.2f);
    public Vector2 maxDistance = new(13, 1.2f);

    public kpPlayer player;

    /// <summary>The parts of the bridge.</summary>
    public Node[] platforms = [];

    public Template[] obstacleTemplates = [];
    public Template coinTemplate;

    readonly List<Node> obstacles = [];
    readonly List<Node> coins = [];

    // Horizontal positions of the next part of the bridge, the next obstacle and the next pair of coins.
    float platformOffset, obstacleOffset, coinOffset;

    /// <summary>The next obstacle ahead of the monkey.</summary>
    public Node Next
    {
        get
        {
            var obstaclesAhead = obstacles.FindAll(obstacle => !IsPassed(obstacle, distance: 0));
            return obstaclesAhead.MinBy(obstacle => obstacle.Position2D.X)!;
        }
    }

    protected override void OnStart()
    {
        foreach (var template in obstacleTemplates)
        {
            for (var i = 0; i < poolCount; i++) obstacles.Add(template.Instantiate(Node));
        }
        ResetBridge();
        Every(checkPositionInterval, CheckPositions);
    }

    public void ResetBridge()
    {
        platformOffset = 0;
        foreach (var platform in platforms) PlacePlatform(platform);

        obstacleOffset = startOffset;
        Random.Shuffle(obstacles);
        foreach (var obstacle in obstacles) PlaceObstacle(obstacle);

        foreach (var coin in coins) coin.Destroy();
        coins.Clear();
        coinOffset = startOffset / 2;
        PlaceCoins();
    }

    void CheckPositions()
    {
        foreach (var platform in platforms)
        {
            if (IsPassed(platform, distance: PlatformWidth)) PlacePlatform(platform);
        }

        var passedObstacles = obstacles.FindAll(obstacle => IsPassed(obstacle, OffScreenDistance));
        if (passedObstacles.Count >= ObstaclesToPickFrom) PlaceObstacle(Random.Pick(passedObstacles));

        foreach (var coin in coins)
        {
            // The monkey may have taken this coin.
            if (coin && IsPassed(coin, OffScreenDistance)) coin.Destroy();
        }
        // New coins must not appear on the screen.
        coinOffset = MathF.Max(coinOffset, player.Node.Position2D.X + OffScreenDistance);
        PlaceCoins();
    }

    /// <summary>Whether a node is more than this distance behind the monkey.</summary>
    bool IsPassed(Node node, float distance) => node.Position2D.X + distance < player.Node.Position2D.X;

    /// <summary>Moves a part of the bridge to the bridge's end.</summary>
    void PlacePlatform(Node platform)
    {
        platform.Position2D = new(platformOffset, 0);
        platformOffset += PlatformWidth;
    }

    /// <summary>Moves an obstacle to the far end of the bridge, where the monkey reaches it after all others.</summary>
    void PlaceObstacle(Node obstacle)
    {
        var y = SnapToSide(Random.Range(minDistance.Y, maxDistance.Y));
        obstacle.Position2D = new(obstacleOffset, y);
        obstacleOffset += Random.Range(minDistance.X, maxDistance.X);
    }

    /// <summary>Adjusts the height of a stone, so that the stone either blocks both sides of the bridge or leaves one side free.</summary>
    float SnapToSide(float y)
    {
        var distance = MathF.Abs(y);
        if (distance < CentralZone && player.enableJump) return 0;
        return MathF.CopySign(MathF.Max(distance, MinStoneDistance), y);
    }

    /// <summary>Whether an obstacle blocks this side of the bridge.</summary>
    /// <param name="side">1 above the bridge, or -1 below it.</param>
    public static bool IsBlocking(Node obstacle, int side)
    {
        var offsetToSide = obstacle.Position2D.Y * side; // negative if the obstacle is on the other side
        var blocksBothSides = MathF.Abs(offsetToSide) < CentralZone;
        return blocksBothSides || offsetToSide > 0;
    }

    /// <summary>Adds coins in pairs, one on each side of the bridge.</summary>
    void PlaceCoins()
    {
        coins.RemoveAll(coin => !coin);
        while (coins.Count < maxActiveCoins)
        {
            if (!IsNearObstacle(coinOffset))
            {
                coins.Add(coinTemplate.Instantiate(Node, new(coinOffset, 1, 0)));
                coins.Add(coinTemplate.Instantiate(Node, new(coinOffset, -1, 0)));
            }
            coinOffset += coinSpacing;
        }
    }

    bool IsNearObstacle(float x) => obstacles.Exists(obstacle => MathF.Abs(obstacle.Position2D.X - x) < MinObstacleDistance);
}
