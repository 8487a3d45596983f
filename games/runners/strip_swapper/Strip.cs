namespace Whale.Runners.StripSwapper;

/// <summary>An endless bridge. Everything that the monkey has passed is moved ahead of it again.</summary>
public sealed class Strip : Component
{
    public const float PlatformWidth = 24, PlatformHeight = 0.6f;

    /// <summary>Number of obstacles of each kind.</summary>
    const int poolCount = 3;

    const int maxActiveCoins = 10;
    const float coinSpacing = 3;

    /// <summary>Minimum distance between a coin and an obstacle.</summary>
    const float coinRoom = 1.5f;

    const float checkPositionInterval = 0.6f;

    /// <summary>Distance from the monkey at which an object is off-screen, on either side.</summary>
    const float sight = 15;

    /// <summary>Distance from the start to the first obstacle.</summary>
    const float startOffset = 14;

    /// <summary>Range of distances between two obstacles.</summary>
    const float minDistance = 9, maxDistance = 13;

    /// <summary>Minimum and maximum distance of a stone above or below the bridge.</summary>
    const float minHeight = 0.8f, maxHeight = 1.2f;

    /// <summary>A stone blocks both sides of the bridge if it is closer than this to the bridge's centre line.</summary>
    const float centralZone = 0.3f;

    public Node player;
    public Node[] platforms = [];
    public Template[] obstacleTemplates = [];
    public Template coinTemplate;

    readonly List<Node> obstacles = [];
    readonly List<Node> coins = [];
    float platformOffset, obstacleOffset, coinOffset;

    /// <summary>The next obstacle ahead of the monkey.</summary>
    public Node Next => obstacles.FindAll(obstacle => !IsPassed(obstacle, by: 0)).MinBy(obstacle => obstacle.Position2D.X)!;

    protected override void OnStart()
    {
        foreach (var template in obstacleTemplates)
            for (var copy = 0; copy < poolCount; copy++) obstacles.Add(template.Instantiate(Node));
        ResetStrip();
        Every(checkPositionInterval, CheckPositions);
    }

    public void ResetStrip()
    {
        platformOffset = 0;
        foreach (var platform in platforms) PlacePlatform(platform);

        obstacleOffset = startOffset;
        Random.Shuffle(obstacles);
        foreach (var obstacle in obstacles) PlaceObstacle(obstacle);

        foreach (var coin in coins) coin.Destroy();
        coinOffset = startOffset / 2;
        PlaceCoins();
    }

    /// <param name="side">1 above the bridge, or -1 below it.</param>
    public static bool IsBlocked(Node obstacle, int side) => obstacle.Position2D.Y * side > -centralZone;

    void CheckPositions()
    {
        foreach (var platform in platforms)
            if (IsPassed(platform, by: PlatformWidth)) PlacePlatform(platform);

        // Reuse a random obstacle as soon as several have been passed, so that their order changes.
        var passed = obstacles.FindAll(obstacle => IsPassed(obstacle, by: sight));
        if (passed.Count >= obstacleTemplates.Length) PlaceObstacle(Random.Pick(passed));

        foreach (var coin in coins)
            if (coin && IsPassed(coin, by: sight)) coin.Destroy();
        coinOffset = MathF.Max(coinOffset, player.Position2D.X + sight);
        PlaceCoins();
    }

    bool IsPassed(Node node, float by) => node.Position2D.X + by < player.Position2D.X;

    void PlacePlatform(Node platform)
    {
        platform.Position2D = new(platformOffset, 0);
        platformOffset += PlatformWidth;
    }

    void PlaceObstacle(Node obstacle)
    {
        obstacle.Position2D = new(obstacleOffset, SnapHeight(Random.Range(-maxHeight, maxHeight)));
        obstacleOffset += Random.Range(minDistance, maxDistance);
    }

    /// <summary>Adjusts the height of a stone, so that the stone either blocks both sides of the bridge or leaves one side free.</summary>
    static float SnapHeight(float height) =>
        MathF.Abs(height) < centralZone ? 0 : MathF.CopySign(MathF.Max(MathF.Abs(height), minHeight), height);

    /// <summary>Adds coins in pairs, one on each side of the bridge.</summary>
    void PlaceCoins()
    {
        coins.RemoveAll(coin => !coin);
        for (; coins.Count < maxActiveCoins; coinOffset += coinSpacing)
        {
            if (obstacles.Exists(obstacle => MathF.Abs(obstacle.Position2D.X - coinOffset) < coinRoom)) continue;
            foreach (var side in (ReadOnlySpan<int>)[1, -1]) coins.Add(coinTemplate.Instantiate(Node, new(coinOffset, side, 0)));
        }
    }
}
