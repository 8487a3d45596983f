namespace Whale.Vision.WhaleClimb;

/// <summary>Creates the floors that sink towards the whale, and sometimes a power-up between two of them.</summary>
public sealed class jhcccObstacleSpawner : Component
{
    /// <summary>Power-ups appear at most this far to the left or right of the centre, so that the whale can touch them.</summary>
    const float Reach = 5;

    const float powerUpChance = 0.2f;

    /// <summary>Seconds between floors.</summary>
    const float spawnInterval = 4.5f;

    /// <summary>One template for each position of the gap in an obstacle, from left to right.</summary>
    public Template[] obstacleTemplates = [];

    public Template powerUpBigTemplate, powerUpSmallTemplate;
    public jhcccGameManager game;
    public float spawnY;

    readonly List<ScrollingPast> sinking = [];
    readonly Queue<jhcccObstacle> coming = [];

    /// <summary>The next obstacle that the whale has to pass.</summary>
    public jhcccObstacle? Next => coming.TryPeek(out var next) ? next : null;

    public void StartSpawning() => Run(Spawn());

    /// <summary>Stops creating floors and power-ups, and stops the existing ones where they are.</summary>
    public void StopSpawning()
    {
        StopCoroutines();
        foreach (var item in sinking) item.StopMoving();
    }

    public void ClearAllObstacles()
    {
        StopSpawning();
        foreach (var item in sinking) item.Node.Destroy();
        sinking.Clear();
        coming.Clear();
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying || !Next || !Next.HasPassedWhale(game.whale.Node.Position.Y)) return;
        coming.Dequeue();
        game.IncreaseFloor();
    }

    IEnumerator<Wait> Spawn()
    {
        for (var floor = 1; ; floor++)
        {
            // The first gap is far to one side, so that the guide hand can show how to reach it.
            var obstacle = Make<jhcccObstacle>(Random.Pick(floor > 1 ? obstacleTemplates : [obstacleTemplates[0], obstacleTemplates[^1]]), 0);
            obstacle.SetFloor(floor);
            coming.Enqueue(obstacle);
            if (Random.Chance(powerUpChance))
            {
                yield return Wait.Seconds(spawnInterval / 2);
                Make<jhcccPowerUp>(Random.Chance(0.5f) ? powerUpBigTemplate : powerUpSmallTemplate, Random.Range(-Reach, Reach));
            }
            yield return Wait.Seconds(spawnInterval);
        }
    }

    T Make<T>(Template template, float x) where T : ScrollingPast
    {
        var item = template.Instantiate(World.SceneRoot, new(x, spawnY, 0)).Get<T>()!;
        sinking.RemoveAll(other => !other);
        sinking.Add(item);
        return item;
    }
}
