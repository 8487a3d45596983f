namespace Whale.Runners.FruitJumper;

/// <summary>Adds spiked balls from the left and the right alternately. They become faster and more frequent.</summary>
public sealed class ggtgObstacleSpawner : Component
{
    /// <summary>Seconds between two increases of the difficulty.</summary>
    public const float difficultyWait = 10;

    const int maxActiveObstacles = 8;

    /// <summary>
    /// Height of the first balls, relative to the spawn points. A simple jump clears them, so the child learns to jump before a ball flies
    /// overhead.
    /// </summary>
    const float FirstSpawnHeight = -1;

    /// <summary>Until the child has this many points, new balls have the <see cref="FirstSpawnHeight"/>.</summary>
    const int PointsWithLowBalls = 2;

    // Range of heights at which balls appear, relative to the spawn points. Balls below -1.9 or above -0.3 miss a fruit that doesn't jump.
    public float minSpawnHeight = -2;
    public float maxSpawnHeight = 2;

    /// <summary>
    /// Speed of the first balls, in units per second. Below 3.5, the fruit usually lands on a ball instead of behind it. For slower balls,
    /// also lower <see cref="ggtgPlayerController.gravityScale"/>, so that the jumps last longer, and make the delays between balls longer.
    /// For example, a speed of 2.5 needs a gravity scale of 1.5 and delays of 3 to 6 s.
    /// </summary>
    public float initialSpeed = 5;

    /// <summary>Speed up to which the balls get faster, in units per second.</summary>
    public float maxSpeed = 8;

    /// <summary>Increase of the speed after each <see cref="difficultyWait"/>.</summary>
    public float speedIncreaseRate = 0.1f;

    // Positions beyond the edges of the screen where the balls appear.
    public Vector3 leftSpawnPoint = new(-12.5f, -0.6f, 0);
    public Vector3 rightSpawnPoint = new(12.5f, -0.6f, 0);

    // Shortest and longest delay between two balls when the scene opens, in seconds. Every ten seconds, both shrink by 0.1 s, down to one
    // second for the shortest and two for the longest.
    public float minSpawnInterval = 1.5f;
    public float maxSpawnInterval = 3;

    public Template[] obstacles = [];
    public ggtgGameManager game;

    bool lastSpawnedFromLeft;
    float currentObstacleSpeed;

    /// <summary>
    /// Seconds by which the delays between balls have shrunk. A new run resets the speed of the balls, but not this value: the delays
    /// shrink for as long as the child plays.
    /// </summary>
    float delayReduction;

    /// <summary>Whether no further ball may appear: there are enough, or one is waiting for the fruit to jump.</summary>
    bool IsFull
    {
        get
        {
            var balls = Node.GetAllInChildren<ggtgObstacle>();
            return balls.Count >= maxActiveObstacles || balls.Exists(ball => ball.IsWaiting);
        }
    }

    public void Clear()
    {
        foreach (var obstacle in Node.Children) obstacle.Destroy();
        currentObstacleSpeed = initialSpeed;
    }

    public IEnumerator<Wait> SpawnObstacles()
    {
        while (true)
        {
            var shortestDelay = Shorten(minSpawnInterval, limit: 1);
            var longestDelay = Shorten(maxSpawnInterval, limit: 2);
            yield return Wait.Seconds(Random.Range(shortestDelay, longestDelay));
            while (IsFull) yield return Wait.Seconds(0.5f); // no further ball may appear yet
            lastSpawnedFromLeft = !lastSpawnedFromLeft;
            SpawnObstacle(lastSpawnedFromLeft);
        }
    }

    /// <summary>
    /// Returns a delay after its current reduction, but at least the limit. A delay that is below the limit from the start stays the same.
    /// </summary>
    float Shorten(float delay, float limit) => MathF.Min(delay, MathF.Max(delay - delayReduction, limit));

    void SpawnObstacle(bool fromLeft)
    {
        var isFirst = game.CurrentScore < PointsWithLowBalls;
        var y = isFirst ? FirstSpawnHeight : Random.Range(minSpawnHeight, maxSpawnHeight);
        var spawnPoint = fromLeft ? leftSpawnPoint : rightSpawnPoint;
        var node = Random.Pick(obstacles).Instantiate(Node, spawnPoint + new Vector3(0, y, 0));
        var obstacle = node.Get<ggtgObstacle>()!;
        obstacle.game = game;
        obstacle.moveDirection = fromLeft ? 1 : -1;
        obstacle.moveSpeed = currentObstacleSpeed;
    }

    public void IncreaseDifficulty()
    {
        // A scene can set a speed that is beyond the limit from the start. It stays the same.
        var canSpeedUp = currentObstacleSpeed < maxSpeed;
        if (canSpeedUp) currentObstacleSpeed = MathF.Min(currentObstacleSpeed + speedIncreaseRate, maxSpeed);
        delayReduction += 0.1f;
    }
}
