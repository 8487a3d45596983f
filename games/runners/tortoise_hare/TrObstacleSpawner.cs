namespace Whale.Runners.TortoiseHare;

/// <summary>Lets two obstacles at a time come along two of the lanes, ever more often.</summary>
public sealed class TrObstacleSpawner : Component
{
    const int PairsOfALevel = 10;

    public required Art obstacleSprite;
    public float spawnInterval = 2;
    public float minSpawnInterval = 1;
    public float speedIncreaseRate = 0.1f;

    /// <summary>The one that sees the obstacles.</summary>
    public Eye eye;

    Template obstaclePrefab = null!;
    float timer;
    int spawnCount;

    static TrGameManager Game => TrGameManager.Instance!;

    /// <summary>Seconds from one pair to the next.</summary>
    float currentSpawnInterval => MathF.Max(minSpawnInterval, spawnInterval - spawnCount / PairsOfALevel * speedIncreaseRate);

    protected override void OnCreate() => obstaclePrefab = new Template("Obstacle", Build);

    public void StartSpawning()
    {
        ReturnObstacles();
        (timer, spawnCount) = (0, 0);
    }

    public void ReturnObstacles()
    {
        foreach (var obstacle in Node.Children) obstacle.Destroy();
    }

    protected override void OnUpdate()
    {
        if (Game.currentState != GameState.Playing) return;
        timer += Time.Delta;
        if (timer < currentSpawnInterval) return;
        (timer, spawnCount) = (0, spawnCount + 1);
        var free = Random.Range(0, TrScreenAdapter.AdaptedLanePositions.Count);
        for (var lane = 0; lane < TrScreenAdapter.AdaptedLanePositions.Count; lane++)
            if (lane != free) obstaclePrefab.Make(Node, new(TrScreenAdapter.AdaptedSpawnX, TrScreenAdapter.AdaptedLanePositions[lane], 0)).SeenBy(eye);
    }

    void Build(Node obstacle)
    {
        obstacle.Tag = "zhangai";
        obstacle.Sprite(obstacleSprite, 1.3f);
        obstacle.Add(new CircleCollider { Radius = 0.5f, IsTrigger = true });
        obstacle.Add(new TrObstacle());
    }
}
