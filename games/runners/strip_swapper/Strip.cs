namespace Whale.Runners.StripSwapper;

/// <summary>A way without an end: what the runner has left behind is laid out again ahead of it.</summary>
public sealed class Strip : Component
{
    public const float PlatformWidth = 24, PlatformHeight = 0.6f;

    /// <summary>Of each kind of obstacle there are so many.</summary>
    const int poolCount = 3;

    const int maxActiveCoins = 10;
    const float coinSpacing = 3;

    /// <summary>No coin is nearer to an obstacle.</summary>
    const float coinRoom = 1.5f;

    const float checkPositionInterval = 0.6f;

    /// <summary>From the runner to beyond either edge of the screen.</summary>
    const float sight = 15;

    /// <summary>From the runner's first place to the first obstacle.</summary>
    const float startOffset = 14;

    /// <summary>The least and the most that an obstacle is away from the one before it.</summary>
    const float minDistance = 9, maxDistance = 13;

    /// <summary>From the middle of the strip to the middle of an obstacle: of one on one side, and at most of one that blocks both.</summary>
    const float minHeight = 0.8f, maxHeight = 1.2f;

    const float thickness = 0.3f;

    public Node player;
    public Node[] platforms = [];
    public Template[] obstacleTemplates = [];
    public Template coinTemplate;

    readonly List<Node> obstacles = [];
    readonly List<Node> coins = [];
    float platformOffset, obstacleOffset, coinOffset;

    /// <summary>The obstacle to which the runner comes next.</summary>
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

    /// <param name="side">1 above the strip, and -1 below it.</param>
    public static bool IsBlocked(Node obstacle, int side) => obstacle.Position2D.Y * side > -thickness;

    void CheckPositions()
    {
        foreach (var platform in platforms)
            if (IsPassed(platform, by: PlatformWidth)) PlacePlatform(platform);

        // Some wait, so that it isn't always the same order.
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

    /// <summary>Half sunk into the strip it would be in the way, or not quite: nobody could tell.</summary>
    static float SnapHeight(float height) =>
        MathF.Abs(height) < thickness ? 0 : MathF.CopySign(MathF.Max(MathF.Abs(height), minHeight), height);

    /// <summary>In pairs, so that each side has its own.</summary>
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
