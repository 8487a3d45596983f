namespace Whale.Vision.SupplyDrop;

public sealed class jhfkRunwaySpawner : Component
{
    public Template runwayTemplate;

    /// <summary>Seconds from one runway to the next, more or less, so that no steady hand meets them all.</summary>
    const float spawnInterval = 3;

    public Vector3 spawnPosition;

    float currentRunwayScale;

    public void StartSpawning()
    {
        StopSpawning();
        currentRunwayScale = 1;
        Spawn();
    }

    public void StopSpawning() => Cancel(Spawn);

    /// <summary>Runways that are there already keep their size.</summary>
    public void SetRunwayScale(float scale) => currentRunwayScale = scale;

    void Spawn()
    {
        var runway = runwayTemplate.Make(World.SceneRoot, spawnPosition);
        runway.Zoom = currentRunwayScale;
        After(spawnInterval * Random.Range(0.65f, 1.35f), Spawn);
    }
}
