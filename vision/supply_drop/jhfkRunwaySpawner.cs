namespace Whale.Vision.SupplyDrop;

/// <summary>Creates ships at regular distances.</summary>
public sealed class jhfkRunwaySpawner : Component
{
    /// <summary>Seconds between ships that move at full speed.</summary>
    const float spawnInterval = 3;

    /// <summary>
    /// The next ship appears when the newest one has moved this far. A timer would let ships get too close together while they are slow.
    /// The window is wider than this distance, so the newest ship hasn't left it and been destroyed before.
    /// </summary>
    const float ShipDistance = spawnInterval * jhfkRunway.moveSpeed;

    /// <summary>The template of the ships.</summary>
    public Template runwayTemplate;

    public Vector3 spawnPosition;

    /// <summary>The ship that appeared last, or null if no more ships should appear.</summary>
    Node? newestShip;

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
        if (distanceCovered >= ShipDistance) Spawn();
    }

    void Spawn()
    {
        newestShip = runwayTemplate.Instantiate(World.SceneRoot, spawnPosition);
        newestShip.UniformScale = currentRunwayScale;
    }
}
