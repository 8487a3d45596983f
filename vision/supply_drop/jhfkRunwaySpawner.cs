namespace Whale.Vision.SupplyDrop;

public sealed class jhfkRunwaySpawner : Component
{
    public required Template runwayTemplate;

    /// <summary>Seconds from one runway to the next.</summary>
    public float spawnInterval = 3;

    public Vector3 spawnPosition = new(15, -3, 0);

    float currentRunwayScale;

    public void StartSpawning()
    {
        StopSpawning();
        currentRunwayScale = 1;
        Every(spawnInterval, Spawn);
        Spawn();
    }

    public void StopSpawning() => Cancel(Spawn);

    /// <summary>Runways that are there already keep their size.</summary>
    public void SetRunwayScale(float scale) => currentRunwayScale = scale;

    void Spawn()
    {
        runwayTemplate.Make(World.SceneRoot, spawnPosition).Zoom = currentRunwayScale;
        jhfkGameManager.Instance?.OnRunwaySpawned();
    }
}
