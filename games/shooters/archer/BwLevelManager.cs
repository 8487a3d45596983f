namespace Whale.Shooters.Archer;

/// <summary>Sends the enemies of a level one after the other, and knows when all are gone.</summary>
public sealed class BwLevelManager : Component
{
    const int baseEnemyCount = 5, enemyCountIncrease = 2;

    static readonly Rect enemySpawnArea = Rect.Around(new(3.3f, -0.4f), new(5.2f, 6.4f));

    /// <summary>An enemy is higher than it is wide, so that in its height it needs so much more room.</summary>
    static readonly Vector2 EnemyAspect = new(1, 1.5f);

    /// <summary>Seconds.</summary>
    const float spawnInterval = 0.5f;

    const float firstSpawn = 1;

    /// <summary>The share of those who don't shoot.</summary>
    public float meleeEnemyPercent = 0.7f;

    /// <summary>How quick all enemies and their arrows are: 1 from the twelfth level on.</summary>
    public float Pace { get; private set; }

    int currentEnemyCount, enemiesSpawned, enemiesRemaining;
    Vector2[] positions = [];

    BwGameManager Game => Node.Get<BwGameManager>()!;

    public void StartLevel(int level)
    {
        (enemiesSpawned, Pace) = (0, MathF.Min(1, 0.4f + 0.05f * level));
        currentEnemyCount = enemiesRemaining = baseEnemyCount + enemyCountIncrease * (level - 1);
        positions = [.. Random.Scatter(currentEnemyCount, new(enemySpawnArea.Min / EnemyAspect, enemySpawnArea.Max / EnemyAspect), gap: 1.8f).Select(position => position * EnemyAspect)];
        Every(spawnInterval, SpawnEnemy, firstSpawn);
    }

    public void StopLevel() => Cancel(SpawnEnemy);

    void SpawnEnemy()
    {
        var template = Random.Chance(meleeEnemyPercent) ? Templates.MeleeEnemy : Templates.RangedEnemy;
        template.Instantiate(Node, new(positions[enemiesSpawned], 0));
        if (++enemiesSpawned == currentEnemyCount) StopLevel();
    }

    public void OnEnemyDestroyed()
    {
        if (--enemiesRemaining == 0) Game.LevelWin();
    }

    /// <summary>Once no balloon is left, a hand shows that the raccoons are to be shot, too.</summary>
    protected override void OnUpdate()
    {
        if (enemiesSpawned == currentEnemyCount && !Node.GetInChildren<BwMeleeEnemy>()) Game.Guide(Node.GetInChildren<BwRangedEnemy>());
    }
}
