namespace Whale.Vision.SupplyDrop;

/// <summary>Creates ships at regular distances.</summary>
public sealed class jhfkRunwaySpawner : Component
{
    /// <summary>Seconds between ships that move at full speed.</summary>
    public float spawnInterval = 3;

    /// <summary>Speed of the ships in units per second.</summary>
    public float moveSpeed = 3;

    public Vector3 spawnPosition;

    /// <summary>The template of the ships.</summary>
    public Template runwayTemplate;

    bool isSpawning;

    /// <summary>
    /// Seconds since the last ship appeared. Like the ships, this clock is slower while the guide hand is visible, so the ships keep their
    /// distance.
    /// </summary>
    float spawnTimer;

    float currentRunwayScale;

    /// <summary>Fraction of <see cref="moveSpeed"/> at which the ships move.</summary>
    public float Pace { get; set; } = 1;

    public void StartSpawning()
    {
        currentRunwayScale = 1;
        isSpawning = true;
        Spawn();
    }

    public void StopSpawning() => isSpawning = false;

    /// <summary>Sets the size of new ships. Existing ones keep theirs.</summary>
    public void SetRunwayScale(float scale) => currentRunwayScale = scale;

    protected override void OnUpdate()
    {
        if (!isSpawning) return;
        spawnTimer += Time.Delta * Pace;
        if (spawnTimer >= spawnInterval) Spawn();
    }

    void Spawn()
    {
        spawnTimer = 0;
        var ship = runwayTemplate.Instantiate(World.SceneRoot, spawnPosition);
        ship.UniformScale = currentRunwayScale;
        ship.Add(new jhfkRunway { Spawner = this });
    }
}
