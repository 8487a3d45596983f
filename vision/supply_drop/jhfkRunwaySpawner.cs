namespace Whale.Vision.SupplyDrop;

/// <summary>Creates ships at irregular distances.</summary>
public sealed class jhfkRunwaySpawner : Component
{
    /// <summary>
    /// Average number of seconds between ships. The interval varies, so that a child who taps in a steady rhythm misses some ships.
    /// </summary>
    const float spawnInterval = 3;

    /// <summary>The template of the ships.</summary>
    public Template runwayTemplate;

    public Vector3 spawnPosition;

    /// <summary>The ship that appeared last, or null if no more ships should appear.</summary>
    Node? newestShip;

    /// <summary>
    /// The next ship appears when the newest one has moved this far. A timer would let ships get too close together while they are slow.
    /// The window is wider than this distance, so the newest ship hasn't left it and been destroyed before.
    /// </summary>
    float distanceToNextShip;

    float currentRunwayScale;

    public void StartSpawning()
    {
        currentRunwayScale = 1;
        Spawn();
    }

    public void StopSpawning() => newestShip = null;

    /// <summary>Sets the size of new ships. Existing ones keep theirs.</summary>
    public void SetRunwayScale(float scale) => currentRunwayScale = scale;

    protected override void OnUpdate()
    {
        if (!newestShip) return;
        var distanceCovered = spawnPosition.X - newestShip.Position.X;
        if (distanceCovered >= distanceToNextShip) Spawn();
    }

    void Spawn()
    {
        newestShip = runwayTemplate.Instantiate(World.SceneRoot, spawnPosition);
        newestShip.UniformScale = currentRunwayScale;
        distanceToNextShip = spawnInterval * jhfkRunway.moveSpeed * Random.Range(0.65f, 1.35f);
    }
}
