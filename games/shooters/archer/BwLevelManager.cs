namespace Whale.Shooters.Archer;

/// <summary>Sends the enemies of a level one after the other, and knows when all are gone.</summary>
public sealed class BwLevelManager : Component
{
    const int baseEnemyCount = 5, enemyCountIncrease = 2;

    static readonly Rect enemySpawnArea = Rect.Around(new(3.6f, -0.4f), new(4.6f, 6.4f));

    /// <summary>Seconds.</summary>
    const float spawnInterval = 0.5f, firstSpawn = 1;

    /// <summary>The share of those who don't shoot.</summary>
    public float meleeEnemyPercent = 0.7f;

    /// <summary>How quick all enemies and their arrows are: 1 from the twelfth level on.</summary>
    public float Pace { get; private set; }

    int currentEnemyCount, enemiesSpawned, enemiesRemaining;
    Vector2[] places = [];

    public void StartLevel(int level)
    {
        (enemiesSpawned, Pace) = (0, MathF.Min(1, 0.4f + 0.05f * level));
        currentEnemyCount = enemiesRemaining = baseEnemyCount + enemyCountIncrease * (level - 1);
        places = Random.Scatter(currentEnemyCount, enemySpawnArea, gap: 2);
        Every(spawnInterval, SpawnEnemy, firstSpawn);
    }

    public void StopLevel() => Cancel(SpawnEnemy);

    void SpawnEnemy()
    {
        var template = Random.Chance(meleeEnemyPercent) ? Things.MeleeEnemy : Things.RangedEnemy;
        template.Make(Node, new(places[enemiesSpawned], 0));
        if (++enemiesSpawned == currentEnemyCount) StopLevel();
    }

    public void OnEnemyDestroyed()
    {
        if (--enemiesRemaining == 0) Node.Get<BwGameManager>()!.LevelWin();
    }
}
