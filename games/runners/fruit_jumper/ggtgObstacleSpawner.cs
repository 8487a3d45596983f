namespace Whale.Runners.FruitJumper;

/// <summary>Lets balls fly in, from the left and from the right in turn. They become faster and come closer together.</summary>
public sealed class ggtgObstacleSpawner : Component
{
    /// <summary>Seconds from one step of the difficulty to the next.</summary>
    public const float difficultyWait = 10;

    const int maxActiveObstacles = 8;

    /// <summary>So many roll over the stump, as on the start panel, before others fly higher or lower.</summary>
    const int LowFirst = 8;
    const float LowHeight = -1;

    /// <summary>So many wait before the fruit until it jumps, for some seconds.</summary>
    const int PatientFirst = 4;
    const float Patience = 5;

    /// <summary>Where they appear, beyond the edges of the screen.</summary>
    static readonly Vector3 leftSpawnPoint = new(-12.5f, -0.6f, 0), rightSpawnPoint = new(12.5f, -0.6f, 0);

    /// <summary>From the height of those points.</summary>
    const float minSpawnHeight = -2, maxSpawnHeight = 2;

    /// <summary>Units a second.</summary>
    const float initialSpeed = 5, maxSpeed = 8, speedIncreaseRate = 0.1f;

    /// <summary>Seconds from one to the next. Who has played for a while finds them shorter in the next run too.</summary>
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

    /// <summary>A ball that waits for a jump comes alone.</summary>
    bool IsFull => Node.Children.Count >= maxActiveObstacles || Node.GetAll<ggtgObstacle>().Exists(ball => ball.patience > 0);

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
