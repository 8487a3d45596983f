namespace Whale.Runners.FruitJumper;

/// <summary>Adds spiked balls from the left and the right alternately. They become faster and more frequent.</summary>
public sealed class ggtgObstacleSpawner : Component
{
    /// <summary>Seconds between two increases of the difficulty.</summary>
    public const float difficultyWait = 10;

    const int maxActiveObstacles = 8;

    /// <summary>Number of balls that roll over the tree stump before the first ball flies at a random height.</summary>
    const int LowFirst = 8;
    const float LowHeight = -1;

    /// <summary>
    /// At the start of a run, this many balls stop and wait until the fruit jumps. This gives the child time to learn the game.
    /// </summary>
    const int PatientFirst = 4;

    /// <summary>A ball waits at most this many seconds for the fruit to jump.</summary>
    const float Patience = 5;

    /// <summary>Positions beyond the edges of the screen where the balls appear.</summary>
    static readonly Vector3 leftSpawnPoint = new(-12.5f, -0.6f, 0), rightSpawnPoint = new(12.5f, -0.6f, 0);

    /// <summary>Range of heights at which balls appear, relative to the spawn points.</summary>
    const float minSpawnHeight = -2, maxSpawnHeight = 2;

    /// <summary>
    /// Speed of the balls in units per second: initial value, maximum, and increase after each <see cref="difficultyWait"/>.
    /// </summary>
    const float initialSpeed = 5, maxSpeed = 8, speedIncreaseRate = 0.1f;

    /// <summary>Shortest and longest delay between two balls, in seconds. They shrink during play, and don't reset between runs.</summary>
    public float minSpawnInterval = 1.5f, maxSpawnInterval = 3;

    public Template[] obstacles = [];
    public ggtgGameManager game;

    bool lastSpawnedFromLeft;
    float currentObstacleSpeed;
    int spawned;

    public void Clear()
    {
        foreach (var obstacle in Node.Children) obstacle.Destroy();
        (currentObstacleSpeed, spawned) = (initialSpeed, 0);
    }

    public IEnumerator<Wait> SpawnObstacles()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Range(minSpawnInterval, maxSpawnInterval));
            while (IsFull) yield return Wait.Seconds(0.5f);
            lastSpawnedFromLeft = !lastSpawnedFromLeft;
            SpawnObstacle(lastSpawnedFromLeft);
        }
    }

    /// <summary>Whether the maximum number of balls is reached, or one of them waits for the fruit to jump.</summary>
    bool IsFull => Node.Children.Count >= maxActiveObstacles || Node.GetAllInChildren<ggtgObstacle>().Exists(ball => ball.patience > 0);

    void SpawnObstacle(bool fromLeft)
    {
        var patience = spawned < PatientFirst ? Patience : 0;
        var height = spawned++ < LowFirst ? LowHeight : Random.Range(minSpawnHeight, maxSpawnHeight);
        var node = Random.Pick(obstacles).Instantiate(Node, (fromLeft ? leftSpawnPoint : rightSpawnPoint) + new Vector3(0, height, 0));
        var obstacle = node.Get<ggtgObstacle>()!;
        (obstacle.moveDirection, obstacle.moveSpeed, obstacle.patience, obstacle.game) = (fromLeft ? 1 : -1, currentObstacleSpeed, patience, game);
    }

    public void IncreaseDifficulty()
    {
        currentObstacleSpeed = MathF.Min(currentObstacleSpeed + speedIncreaseRate, maxSpeed);
        minSpawnInterval = MathF.Max(minSpawnInterval - 0.1f, 1);
        maxSpawnInterval = MathF.Max(maxSpawnInterval - 0.1f, 2);
    }
}
