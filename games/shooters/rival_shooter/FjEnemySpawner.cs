namespace Whale.Shooters.RivalShooter;

/// <summary>Creates the enemies, meteors and power-ups of a round.</summary>
public sealed class FjEnemySpawner : Component
{
    // Average number of seconds between two objects of the same kind, not objects per second.
    const float enemySpawnRate = 2;
    const float meteorSpawnRate = 10;
    const float powerUpSpawnRate = 15;

    // The time between two objects of the same kind varies randomly by up to this fraction.
    const float MeteorVariation = 0.5f;
    const float PowerUpVariation = 0.2f;

    /// <summary>Largest horizontal distance from the middle at which enemies, meteors and power-ups appear.</summary>
    const float MaxSpawnX = 4.8f;

    /// <summary>
    /// Smallest distance between the latest meteor and each new object, so that a ship that steers to the object doesn't hit the meteor.
    /// </summary>
    const float MinDistanceFromMeteor = 2.5f;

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
        var kindCount = Math.Min(1 + shipLevel, Templates.Enemies.Length);
        Spawn(Templates.Enemies[Random.Range(0, kindCount)]);
    }

    void SpawnMeteor()
    {
        latestMeteor = Spawn(Templates.Meteor);
        After(RandomSeconds(meteorSpawnRate, MeteorVariation), SpawnMeteor);
    }

    void SpawnPowerUp()
    {
        Spawn(Random.Pick(Templates.PowerUps));
        After(RandomSeconds(powerUpSpawnRate, PowerUpVariation), SpawnPowerUp);
    }

    float RandomSeconds(float average, float variation) => average * Random.Range(1 - variation, 1 + variation);

    /// <summary>Creates an object above the window.</summary>
    Node Spawn(Template template) => template.Instantiate(Node, new(RandomPosition(), 0));

    Vector2 RandomPosition()
    {
        var y = VisibleArea.Window(World).Max.Y + 1.2f;
        while (true)
        {
            var position = new Vector2(Random.Range(-MaxSpawnX, MaxSpawnX), y);
            if (!IsNearMeteor(position)) return position;
        }
    }

    bool IsNearMeteor(Vector2 position)
    {
        if (!latestMeteor) return false;
        var distance = Vector2.Distance(position, latestMeteor.Position2D);
        return distance < MinDistanceFromMeteor;
    }
}
