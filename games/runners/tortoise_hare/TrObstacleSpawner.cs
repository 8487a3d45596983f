namespace Whale.Runners.TortoiseHare;

/// <summary>Spawns obstacles in two of the three lanes at a time, at shorter and shorter intervals.</summary>
public sealed class TrObstacleSpawner : Component
{
    const int PairsOfALevel = 10;

    /// <summary>Seconds between two pairs of obstacles: initial value and minimum.</summary>
    const float spawnInterval = 2, minSpawnInterval = 1;

    /// <summary>Each level shortens the interval between obstacles by this many seconds.</summary>
    const float speedIncreaseRate = 0.1f;

    /// <summary>Behind this position, an obstacle can't hit the tortoise any more.</summary>
    const float Passed = -1.2f;

    static readonly Art Rock = Art.Emoji("rock");

    public TrGameManager game;

    /// <summary>The eye that the child trains. Only this eye sees the obstacles.</summary>
    public Eye eye;

    float timer;
    int spawnCount;

    /// <summary>Index of the lane that the next obstacles leave free, or null if there are no obstacles ahead.</summary>
    public int? FreeLane
    {
        get
        {
            var ahead = Node.Children.Select(obstacle => obstacle.Position2D).Where(position => position.X > Passed).ToArray();
            if (ahead.Length == 0) return null;
            var next = ahead.Min(position => position.X);
            return Enumerable.Range(0, Lanes.Count).First(lane => !ahead.Contains(new(next, Lanes[lane])));
        }
    }

    static IReadOnlyList<float> Lanes => TrScreenAdapter.AdaptedLanePositions;

    float currentSpawnInterval => MathF.Max(minSpawnInterval, spawnInterval - spawnCount / PairsOfALevel * speedIncreaseRate);

    public void Clear()
    {
        foreach (var obstacle in Node.Children) obstacle.Destroy();
        (timer, spawnCount) = (0, 0);
    }

    protected override void OnUpdate()
    {
        timer += game.Stride;
        if (timer < currentSpawnInterval) return;
        (timer, spawnCount) = (0, spawnCount + 1);
        var free = Random.Range(0, Lanes.Count);
        for (var lane = 0; lane < Lanes.Count; lane++)
            if (lane != free) SpawnObstacleAtLane(Lanes[lane]);
    }

    void SpawnObstacleAtLane(float y)
    {
        var obstacle = Node.AddChild("Obstacle").At(TrScreenAdapter.AdaptedSpawnX, y);
        obstacle.Tag = "zhangai";
        obstacle.AddPicture(Rock, 1.3f);
        obstacle.With(new CircleCollider { Radius = 0.5f, IsTrigger = true }).Add(new TrObstacle { game = game });
        obstacle.SeenBy(eye);
    }
}
