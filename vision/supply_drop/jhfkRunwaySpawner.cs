namespace Whale.Vision.SupplyDrop;

public sealed class jhfkRunwaySpawner : Component
{
    public Template runwayTemplate;

    /// <summary>Seconds from one runway to the next at full speed, more or less, so that no steady hand meets them all.</summary>
    const float spawnInterval = 3;

    public Vector3 spawnPosition;

    Node? newest;

    /// <summary>From the newest runway to the next one, in units: where they are slow, that comes later too.</summary>
    float gap;

    float currentRunwayScale;

    public void StartSpawning()
    {
        currentRunwayScale = 1;
        Spawn();
    }

    public void StopSpawning() => newest = null;

    /// <summary>Runways that are there already keep their size.</summary>
    public void SetRunwayScale(float scale) => currentRunwayScale = scale;

    protected override void OnUpdate()
    {
        if (newest && spawnPosition.X - newest.Position.X >= gap) Spawn();
    }

    void Spawn()
    {
        newest = runwayTemplate.Instantiate(World.SceneRoot, spawnPosition);
        newest.Zoom = currentRunwayScale;
        gap = spawnInterval * jhfkRunway.moveSpeed * Random.Range(0.65f, 1.35f);
    }
}
