namespace Whale.Shooters.Archer;

/// <summary>Creates the enemies of a level one after another, and ends the level when all enemies are gone.</summary>
public sealed class BwLevelManager : Component
{
    const int baseEnemyCount = 5, enemyCountIncrease = 2;

    static readonly Rect enemySpawnArea = Rect.Around(new(3.3f, -0.4f), new(5.2f, 6.4f));

    /// <summary>
    /// Multiplier for the distance between enemies. The vertical distance is larger, because enemies are taller than they are wide.
    /// </summary>
    static readonly Vector2 EnemyAspect = new(1, 1.5f);

    /// <summary>Seconds between two enemies.</summary>
    const float spawnInterval = 0.5f;

    /// <summary>Seconds until the first enemy.</summary>
    const float firstSpawn = 1;

    /// <summary>Fraction of the enemies that don't shoot.</summary>
    public float meleeEnemyPercent = 0.7f;

    /// <summary>Speed multiplier of all enemies and their arrows. It grows until it reaches 1 in the twelfth level.</summary>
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

    /// <summary>Points the guide hand at a raccoon when only raccoons are left, so that the child learns to shoot them too.</summary>
    protected override void OnUpdate()
    {
        if (enemiesSpawned == currentEnemyCount && !Node.GetInChildren<BwMeleeEnemy>()) Game.ShowGuideHand(Node.GetInChildren<BwRangedEnemy>());
    }
}
