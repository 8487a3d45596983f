namespace Whale.Vision.SupplyDrop;

public sealed class jhfkRunwaySpawner : Component
{
    public Template runwayTemplate;

    /// <summary>
    /// Average number of seconds between ships. The interval varies, so that a child who taps in a steady rhythm misses some ships.
    /// </summary>
    const float spawnInterval = 3;

    public Vector3 spawnPosition;

    Node? newest;

    /// <summary>
    /// The next ship appears when the newest one has moved this far. A timer would let ships get too close together while they are slow.
    /// </summary>
    float gap;

    float currentRunwayScale;

    public void StartSpawning()
    {
        currentRunwayScale = 1;
        Spawn();
    }

    public void StopSpawning() => newest = null;

    /// <summary>Sets the size of new ships. Existing ones keep theirs.</summary>
    public void SetRunwayScale(float scale) => currentRunwayScale = scale;

    protected override void OnUpdate()
    {
        if (newest && spawnPosition.X - newest.Position.X >= gap) Spawn();
    }

    void Spawn()
    {
        newest = runwayTemplate.Instantiate(World.SceneRoot, spawnPosition);
        newest.UniformScale = currentRunwayScale;
        gap = spawnInterval * jhfkRunway.moveSpeed * Random.Range(0.65f, 1.35f);
    }
}
