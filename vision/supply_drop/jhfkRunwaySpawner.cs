namespace Whale.Vision.SupplyDrop;

public sealed class jhfkRunwaySpawner : Component
{
    /// <summary>By which share the runways get faster with each box that lands, and how fast they may be: there must be time to see one.</summary>
    const float Faster = 0.03f, Fastest = 4.6f;

    public Template runwayTemplate;
    public jhfkGameManager game;

    /// <summary>Seconds from one runway to the next, more or less, so that no steady hand meets them all.</summary>
    const float spawnInterval = 3;

    public Vector3 spawnPosition = new(15, -3, 0);

    /// <summary>Units a second of the first one.</summary>
    public float moveSpeed = 3;

    float currentRunwayScale, currentSpeed;

    public void StartSpawning()
    {
        StopSpawning();
        (currentRunwayScale, currentSpeed) = (1, moveSpeed);
        Spawn();
    }

    public void StopSpawning() => Cancel(Spawn);

    /// <summary>Runways that are there already keep their size.</summary>
    public void SetRunwayScale(float scale) => currentRunwayScale = scale;

    /// <summary>Lets those that come from now on go faster.</summary>
    public void Quicken() => currentSpeed = MathF.Min(Fastest, currentSpeed * (1 + Faster));

    void Spawn()
    {
        var runway = runwayTemplate.Make(World.SceneRoot, spawnPosition);
        runway.Zoom = currentRunwayScale;
        runway.Get<jhfkRunway>()!.moveSpeed = currentSpeed;
        game.OnRunwaySpawned();
        After(spawnInterval * Random.Range(0.65f, 1.35f), Spawn);
    }
}
