namespace Whale.Runners.TortoiseHare;

/// <summary>Spawns obstacles in two of the three lanes at a time, at shorter and shorter intervals.</summary>
public sealed class TrObstacleSpawner : Component
{
    const int PairsPerLevel = 10;

    /// <summary>Behind this position, an obstacle can't hit the tortoise any more.</summary>
    const float PassedX = -1.2f;

    static readonly Art Rock = Art.Emoji("rock");

    /// <summary>Seconds between two pairs of obstacles at the start of a race.</summary>
    public float spawnInterval = 2;

    /// <summary>Minimum number of seconds between two pairs of obstacles.</summary>
    public float minSpawnInterval = 1;

    /// <summary>Despite its name, this is a duration: each level shortens the interval between obstacles by this many seconds.</summary>
    public float speedIncreaseRate = 0.1f;

    /// <summary>
    /// Speed of the obstacles at the race's full speed, in units per second. Slower obstacles are closer together, so also make the
    /// intervals longer.
    /// </summary>
    public float moveSpeed = 5;

    public TrGameManager game;

    /// <summary>The eye that the child trains. Only this eye sees the obstacles.</summary>
    public Eye eye;

    /// <summary>Seconds since the last pair of obstacles appeared.</summary>
    float timer;

    /// <summary>Number of pairs that have appeared in this race.</summary>
    int spawnCount;

    /// <summary>Index of the lane that the next obstacles leave free, or null if there are no obstacles ahead.</summary>
    public int? FreeLane
    {
        get
        {
            var obstacles = Node.Children.Select(obstacle => obstacle.Position2D);
            var obstaclesAhead = obstacles.Where(position => position.X > PassedX).ToArray();
            if (obstaclesAhead.Length == 0) return null;
            // Both obstacles of a pair have exactly the same x.
            var nextX = obstaclesAhead.Min(position => position.X);
            var nextObstacles = obstaclesAhead.Where(position => position.X == nextX);
            var blockedYs = nextObstacles.Select(position => position.Y).ToArray();
            return Enumerable.Range(0, Lanes.Count).First(lane => !blockedYs.Contains(Lanes[lane]));
        }
    }

    /// <summary>Vertical positions of the lanes.</summary>
    static IReadOnlyList<float> Lanes => TrScreenAdapter.AdaptedLanePositions;

    float currentSpawnInterval
    {
        get
        {
            var level = spawnCount / PairsPerLevel;
            return MathF.Max(minSpawnInterval, spawnInterval - level * speedIncreaseRate);
        }
    }

    public void Clear()
    {
        foreach (var obstacle in Node.Children) obstacle.Destroy();
        timer = 0;
        spawnCount = 0;
    }

    protected override void OnUpdate()
    {
        timer += game.RaceDeltaSeconds;
        if (timer >= currentSpawnInterval) SpawnPair();
    }

    void SpawnPair()
    {
        timer = 0;
        spawnCount++;
        var freeLane = Random.Range(0, Lanes.Count);
        for (var lane = 0; lane < Lanes.Count; lane++)
        {
            if (lane != freeLane) SpawnObstacleAtLane(Lanes[lane]);
        }
    }

    void SpawnObstacleAtLane(float y)
    {
        var obstacle = Node.AddChild("Obstacle").At(TrScreenAdapter.AdaptedSpawnX, y);
        obstacle.Tag = TrObstacle.NodeTag;
        obstacle.AddPicture(Rock, 1.3f);
        obstacle.Add(new CircleCollider { Radius = 0.5f, IsTrigger = true });
        obstacle.Add(new TrObstacle { game = game });
        obstacle.ShowOnlyTo(eye);
    }
}
