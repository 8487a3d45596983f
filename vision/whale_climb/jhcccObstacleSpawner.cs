namespace Whale.Vision.WhaleClimb;

/// <summary>Lets one floor after the other sink, a little faster each time, and now and then a power-up behind it.</summary>
public sealed class jhcccObstacleSpawner : Component
{
    /// <summary>How far from the middle a power-up may be.</summary>
    const float Reach = 6;

    /// <summary>The first floors are open where the whale is, so that the child can look first.</summary>
    const int OpenFloors = 2;

    /// <summary>By which share each floor is faster than the one before.</summary>
    const float Faster = 0.04f;

    /// <summary>One for each place of the gap, from the left to the right.</summary>
    public Template[] obstacleTemplates = [];

    public Template powerUpBigTemplate, powerUpSmallTemplate;
    public jhcccGameManager game;
    public float spawnY = 10;

    /// <summary>Units a second of the first floor.</summary>
    public float moveSpeed = 2;

    /// <summary>Units from floor to floor.</summary>
    public float distance = 9;

    const float powerUpChance = 0.2f;

    readonly List<Sinking> sinking = [];
    readonly Queue<jhcccObstacle> coming = [];

    public void StartSpawning() => Run(Spawn());

    /// <summary>Leaves the floors where they are.</summary>
    public void StopSpawning()
    {
        StopRoutines();
        foreach (var thing in sinking) thing.StopMoving();
    }

    public void ClearAllObstacles()
    {
        StopSpawning();
        foreach (var thing in sinking) thing.Node.Destroy();
        sinking.Clear();
        coming.Clear();
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying || !coming.TryPeek(out var next) || !next.HasPassedWhale(game.whale.Node.Position.Y)) return;
        coming.Dequeue();
        game.IncreaseFloor();
    }

    IEnumerator<Wait> Spawn()
    {
        var gap = obstacleTemplates.Length / 2;
        var speed = moveSpeed;
        for (var floor = 1; ; floor++, speed *= 1 + Faster)
        {
            if (floor > OpenFloors) gap = AnotherGap(gap);
            var obstacle = Make<jhcccObstacle>(obstacleTemplates[gap], 0, speed);
            obstacle.SetFloor(floor);
            coming.Enqueue(obstacle);
            var hasPowerUp = Random.Chance(powerUpChance);
            yield return Wait.Seconds(distance / speed / 2);
            if (hasPowerUp) Make<jhcccPowerUp>(Random.Chance(0.5f) ? powerUpBigTemplate : powerUpSmallTemplate, Random.Range(-Reach, Reach), speed);
            yield return Wait.Seconds(distance / speed / 2);
        }
    }

    /// <summary>Two steps aside: so far that the whale has to go there, and so near that a child gets there in time.</summary>
    int AnotherGap(int gap)
    {
        int[] others = [.. Enumerable.Range(0, obstacleTemplates.Length).Where(other => Math.Abs(other - gap) == 2)];
        return Random.Pick(others);
    }

    T Make<T>(Template template, float x, float speed) where T : Sinking
    {
        var thing = template.Make(World.SceneRoot, new(x, spawnY, 0)).Get<T>()!;
        thing.moveSpeed = speed;
        sinking.RemoveAll(other => !other);
        sinking.Add(thing);
        return thing;
    }
}
