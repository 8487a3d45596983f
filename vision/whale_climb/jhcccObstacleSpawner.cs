namespace Whale.Vision.WhaleClimb;

/// <summary>Lets one floor after the other sink, and now and then a power-up behind it.</summary>
public sealed class jhcccObstacleSpawner : Component
{
    /// <summary>How far from the middle a power-up may be.</summary>
    const float Reach = 6;

    public required Template[] obstacleTemplates;
    public required Template powerUpBigTemplate, powerUpSmallTemplate;
    public required jhcccWhale whale;
    public float spawnY = 10;

    /// <summary>Seconds. A floor has to pass the whale within them, or it doesn't count.</summary>
    public float spawnInterval = 3;

    public float powerUpChance = 0.2f;

    readonly List<jhcccObstacle> activeObstacles = [];
    jhcccObstacle? lastObstacle;
    Routine? spawning;

    public void StartSpawning()
    {
        spawning?.Stop();
        spawning = Run(Spawn());
    }

    /// <summary>Leaves the floors where they are.</summary>
    public void StopSpawning()
    {
        spawning?.Stop();
        foreach (var obstacle in activeObstacles) obstacle.StopMoving();
    }

    public void ClearAllObstacles()
    {
        StopSpawning();
        foreach (var obstacle in activeObstacles) obstacle.Node.Destroy();
        activeObstacles.Clear();
    }

    protected override void OnUpdate()
    {
        if (!lastObstacle || !lastObstacle.HasPassedWhale(whale.Node.Position.Y)) return;
        lastObstacle = null;
        jhcccGameManager.Instance?.IncreaseFloor();
    }

    IEnumerator<Wait> Spawn()
    {
        for (var floor = 1; ; floor++)
        {
            lastObstacle = Make(Random.Pick(obstacleTemplates), x: 0).Get<jhcccObstacle>()!;
            lastObstacle.SetFloor(floor);
            activeObstacles.RemoveAll(obstacle => !obstacle);
            activeObstacles.Add(lastObstacle);
            if (Random.Chance(powerUpChance))
            {
                yield return Wait.Seconds(spawnInterval / 2);
                Make(Random.Chance(0.5f) ? powerUpBigTemplate : powerUpSmallTemplate, Random.Range(-Reach, Reach));
            }
            yield return Wait.Seconds(spawnInterval);
        }
    }

    Node Make(Template template, float x) => template.Make(World.SceneRoot, new(x, spawnY, 0));
}
