namespace Whale.Shooters.RivalShooter;

/// <summary>Lets enemies, meteors and power-ups come down while a round runs.</summary>
public sealed class FjEnemySpawner : Component
{
    /// <summary>Seconds from one to the next, and by what share a meteor or a power-up may come earlier or later.</summary>
    const float enemySpawnRate = 2, meteorSpawnRate = 10, powerUpSpawnRate = 11, meteorVariation = 0.5f, powerUpVariation = 0.2f;

    /// <summary>They come down from above the window, so far to either side.</summary>
    const float spawnX = 4.8f;

    public void StartSpawning()
    {
        Every(enemySpawnRate, SpawnEnemy, first: 0);
        After(Varied(powerUpSpawnRate, powerUpVariation), SpawnPowerUp);
        After(Varied(meteorSpawnRate, meteorVariation), SpawnMeteor);
    }

    public void StopSpawning() => CancelAll();

    /// <summary>The better the ship, the more kinds there are.</summary>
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

    /// <summary>Who flies without a shield gets one: it forgives a mistake.</summary>
    void SpawnPowerUp()
    {
        Spawn(Node.Get<FjGameManager>()!.playerController.shieldObject.IsShown ? Random.Pick(Templates.PowerUps) : Templates.PowerUps[(int)FjPowerUpType.Shield]);
        After(Varied(powerUpSpawnRate, powerUpVariation), SpawnPowerUp);
    }

    float Varied(float seconds, float fraction) => seconds * Random.Range(1 - fraction, 1 + fraction);

    void Spawn(Template template) => template.Instantiate(Node, new(Random.Range(-spawnX, spawnX), VisibleArea.Window(World).Max.Y + 1.2f, 0));
}
