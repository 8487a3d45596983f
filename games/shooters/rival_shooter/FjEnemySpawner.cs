namespace Whale.Shooters.RivalShooter;

/// <summary>Creates the enemies, meteors and power-ups of a round.</summary>
public sealed class FjEnemySpawner : Component
{
    // The time between two objects of the same kind varies randomly by up to this fraction.
    const float MeteorVariation = 0.5f;
    const float PowerUpVariation = 0.2f;

    /// <summary>
    /// Smallest distance between the latest meteor and each new object, so that a ship that steers to the object doesn't hit the meteor.
    /// </summary>
    const float MinDistanceFromMeteor = 2.5f;

    // Average number of seconds between two objects of the same kind, not objects per second.
    public float enemySpawnRate = 2;
    public float meteorSpawnRate = 10;
    public float powerUpSpawnRate = 15;

    // Horizontal range in which enemies, meteors and power-ups appear. The ship reaches up to 4.9 units to the left and right.
    public float spawnXMin = -4.8f;
    public float spawnXMax = 4.8f;

    /// <summary>Seconds between two shots of an enemy, not shots per second.</summary>
    public float fireRate = 2;

    /// <summary>Speed at which power-ups fall, in units per second.</summary>
    public float moveSpeed = 2;

    /// <summary>
    /// The kinds of enemies, in the order in which they first appear as the ship's level rises. <see cref="Templates.Target"/> creates
    /// others.
    /// </summary>
    public Template[] enemyPrefabs = Templates.Enemies;

    public Template meteorPrefab = Templates.Meteor;

    /// <summary>The kinds of power-ups. Each is equally likely.</summary>
    public Template[] powerUpPrefabs = Templates.PowerUps;

    Node? latestMeteor;

    public void StartSpawning()
    {
        Every(enemySpawnRate, SpawnEnemy, firstDelay: 0);
        SpawnMeteor();
        SpawnPowerUp();
    }

    public void StopSpawning() => CancelCalls();

    /// <summary>Creates an enemy. The higher the ship's level, the more kinds of enemies appear.</summary>
    void SpawnEnemy()
    {
        var shipLevel = Node.Get<FjGameManager>()!.playerController.currentLevel;
        var kindCount = Math.Min(1 + shipLevel, enemyPrefabs.Length);
        Spawn(enemyPrefabs[Random.Range(0, kindCount)]);
    }

    void SpawnMeteor()
    {
        latestMeteor = Spawn(meteorPrefab);
        After(RandomSeconds(meteorSpawnRate, MeteorVariation), SpawnMeteor);
    }

    void SpawnPowerUp()
    {
        Spawn(Random.Pick(powerUpPrefabs));
        After(RandomSeconds(powerUpSpawnRate, PowerUpVariation), SpawnPowerUp);
    }

    float RandomSeconds(float average, float variation) => average * Random.Range(1 - variation, 1 + variation);

    /// <summary>Creates an object above the window.</summary>
    Node Spawn(Template template) => template.Instantiate(Node, new(RandomPosition(), 0));

    /// <summary>Returns a position away from the latest meteor, unless the meteor blocks the whole range.</summary>
    Vector2 RandomPosition()
    {
        const int maxAttempts = 50;
        var position = new Vector2(0, VisibleArea.Window(World).Max.Y + 1.2f);
        for (var attempt = 0; attempt < maxAttempts; attempt++)
        {
            position.X = Random.Range(spawnXMin, spawnXMax);
            if (!IsNearMeteor(position)) break;
        }
        return position;
    }

    bool IsNearMeteor(Vector2 position)
    {
        if (!latestMeteor) return false;
        var distance = Vector2.Distance(position, latestMeteor.Position2D);
        return distance < MinDistanceFromMeteor;
    }
}
