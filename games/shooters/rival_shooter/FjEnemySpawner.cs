namespace Whale.Shooters.RivalShooter;

/// <summary>Creates the enemies, meteors and power-ups of a round.</summary>
public sealed class FjEnemySpawner : Component
{
    /// <summary>Average number of seconds between two objects of the same kind.</summary>
    const float enemySpawnRate = 2, meteorSpawnRate = 10, powerUpSpawnRate = 15;

    /// <summary>The time between two objects of the same kind varies randomly by up to this fraction.</summary>
    const float meteorVariation = 0.5f, powerUpVariation = 0.2f;

    /// <summary>Largest horizontal distance from the middle at which enemies, meteors and power-ups appear.</summary>
    const float spawnX = 4.8f;

    public void StartSpawning()
    {
        Every(enemySpawnRate, SpawnEnemy, first: 0);
        SpawnMeteor();
        SpawnPowerUp();
    }

    public void StopSpawning() => CancelCalls();

    /// <summary>Creates an enemy. The higher the ship's level, the more kinds of enemies appear.</summary>
    void SpawnEnemy()
    {
        var kinds = Math.Min(1 + Node.Get<FjGameManager>()!.playerController.currentLevel, Templates.Enemies.Length);
        Spawn(Templates.Enemies[Random.Range(0, kinds)]);
    }

    void SpawnMeteor()
    {
        Spawn(Templates.Meteor);
        After(Varied(meteorSpawnRate, meteorVariation), SpawnMeteor);
    }

    void SpawnPowerUp()
    {
        Spawn(Random.Pick(Templates.PowerUps));
        After(Varied(powerUpSpawnRate, powerUpVariation), SpawnPowerUp);
    }

    float Varied(float seconds, float fraction) => seconds * Random.Range(1 - fraction, 1 + fraction);

    void Spawn(Template template) => template.Instantiate(Node, new(Random.Range(-spawnX, spawnX), VisibleArea.Window(World).Max.Y + 1.2f, 0));
}
