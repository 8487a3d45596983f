namespace Whale.Vision.WhaleClimb;

/// <summary>Creates the floors that sink towards the whale, and sometimes a power-up between two of them.</summary>
public sealed class jhcccObstacleSpawner : Component
{
    /// <summary>Power-ups appear at most this far to the left or right of the centre, so that the whale can touch them.</summary>
    const float MaxPowerUpX = 5;

    /// <summary>Probability that a power-up follows a floor.</summary>
    public float powerUpChance = 0.2f;

    /// <summary>Seconds between floors. At 3 s or less, an enlarged whale can't always reach the next gap in time.</summary>
    public float spawnInterval = 4.5f;

    /// <summary>
    /// Speed at which floors and power-ups sink, in units per second. Slower floors are closer together: at a speed of 1, an enlarged whale
    /// can't always pass them. Then the <see cref="spawnInterval"/> has to be longer, too.
    /// </summary>
    public float moveSpeed = 2;

    /// <summary>Vertical position at which floors and power-ups appear.</summary>
    public float spawnY;

    /// <summary>Templates of the floors, one for each position of the gap, from left to right.</summary>
    public Template[] obstacleTemplates = [];

    public Template powerUpBigTemplate, powerUpSmallTemplate;
    public jhcccGameManager game;

    readonly List<SinkingObject> spawnedObjects = [];

    /// <summary>The floors that the whale hasn't passed yet, with the lowest one first.</summary>
    readonly Queue<jhcccObstacle> floorsAhead = [];

    /// <summary>The next floor that the whale has to pass.</summary>
    public jhcccObstacle? Next => floorsAhead.TryPeek(out var next) ? next : null;

    public void StartSpawning() => Run(Spawn());

    IEnumerator<Wait> Spawn()
    {
        // The first gap is far to one side, so that the guide hand can show how to reach it.
        Template[] firstTemplates = [obstacleTemplates[0], obstacleTemplates[^1]];
        for (var floorNumber = 1; ; floorNumber++)
        {
            var floorTemplate = Random.Pick(floorNumber == 1 ? firstTemplates : obstacleTemplates);
            var floor = SpawnAt<jhcccObstacle>(0, floorTemplate);
            floor.SetFloor(floorNumber);
            floorsAhead.Enqueue(floor);
            // A power-up comes half an interval after a floor, and a whole interval before the next one.
            if (Random.Chance(powerUpChance))
            {
                yield return Wait.Seconds(spawnInterval / 2);
                var powerUpTemplate = Random.Chance(0.5f) ? powerUpBigTemplate : powerUpSmallTemplate;
                SpawnAt<jhcccPowerUp>(Random.Range(-MaxPowerUpX, MaxPowerUpX), powerUpTemplate);
            }
            yield return Wait.Seconds(spawnInterval);
        }
    }

    T SpawnAt<T>(float x, Template template) where T : SinkingObject
    {
        var spawnedObject = template.Instantiate(World.SceneRoot, new(x, spawnY, 0)).Get<T>()!;
        spawnedObject.moveSpeed = moveSpeed;
        // Objects that have left the window are destroyed.
        spawnedObjects.RemoveAll(other => !other);
        spawnedObjects.Add(spawnedObject);
        return spawnedObject;
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying || !Next) return;
        var whaleY = game.whale.Node.Position.Y;
        if (!Next.HasPassedWhale(whaleY)) return;
        floorsAhead.Dequeue();
        game.IncreaseFloor();
    }

    /// <summary>Stops creating floors and power-ups, and stops the existing ones where they are.</summary>
    public void StopSpawning()
    {
        StopCoroutines();
        foreach (var spawnedObject in spawnedObjects) spawnedObject.StopMoving(); // Some may be destroyed, which does no harm.
    }

    /// <summary>Removes all floors and power-ups.</summary>
    public void ClearAllObstacles()
    {
        StopSpawning();
        foreach (var spawnedObject in spawnedObjects) spawnedObject.Node.Destroy();
        spawnedObjects.Clear();
        floorsAhead.Clear();
    }
}
