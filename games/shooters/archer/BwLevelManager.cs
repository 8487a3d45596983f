namespace Whale.Shooters.Archer;

/// <summary>Creates the enemies of a level one after another, and ends the level when all enemies are gone.</summary>
public sealed class BwLevelManager : Component
{
    /// <summary>Smallest horizontal distance between two enemies at the same height.</summary>
    const float EnemyGap = 1.8f;

    /// <summary>Seconds until the first enemy.</summary>
    const float FirstSpawnDelay = 1;

    /// <summary>
    /// Multiplier for the distance between enemies. The vertical distance is larger, because enemies are taller than they are wide.
    /// </summary>
    static readonly Vector2 EnemyAspect = new(1, 1.5f);

    /// <summary>Number of enemies in the first level.</summary>
    public int baseEnemyCount = 5;

    /// <summary>Each level has this many more enemies than the previous one.</summary>
    public int enemyCountIncrease = 2;

    /// <summary>Seconds between two enemies.</summary>
    public float spawnInterval = 0.5f;

    /// <summary>Area in which enemies appear.</summary>
    public Rect enemySpawnArea = Rect.Around(new(3.3f, -0.4f), new(5.2f, 6.4f));

    // Vertical range in which enemies stay. If the archer can't reach all of it, it gets smaller.
    public float minY = -3.8f;
    public float maxY = 3;

    /// <summary>Speed at which enemies bob up and down, in radians per second. It is multiplied by <see cref="Pace"/>.</summary>
    public float moveSpeed = 1;

    /// <summary>Largest vertical distance between an enemy and the position at which it appeared.</summary>
    public float moveRange = 0.6f;

    /// <summary>Seconds between two arrows of a raccoon, if <see cref="Pace"/> is 1. At a slower pace, it takes longer.</summary>
    public float shootInterval = 2;

    /// <summary>Speed of the raccoons' arrows in units per second, before it is multiplied by <see cref="Pace"/>.</summary>
    public float arrowSpeed = 10;

    /// <summary>
    /// Despite the name, a probability from 0 to 1 that an enemy is a plain balloon. The others carry a raccoon, which shoots.
    /// </summary>
    public float meleeEnemyPercent = 0.7f;

    /// <summary>Number of enemies in the current level.</summary>
    int currentEnemyCount;

    int enemiesSpawned;

    /// <summary>Number of enemies that the player still has to shoot, including those that haven't appeared yet.</summary>
    int enemiesRemaining;

    /// <summary>Positions at which the enemies of the level appear.</summary>
    Vector2[] spawnPositions = [];

    /// <summary>
    /// Speed multiplier of all enemies and their arrows. It is 1 from level 31 on. If it grew faster, the youngest children couldn't dodge
    /// the arrows from level 5 on.
    /// </summary>
    public float Pace { get; private set; }

    /// <summary>Lowest vertical position of an enemy.</summary>
    public float LowestEnemyY => MathF.Max(minY, Game.player.minY);

    /// <summary>Highest vertical position of an enemy.</summary>
    public float HighestEnemyY => MathF.Min(maxY, Game.player.maxY);

    BwGameManager Game => Node.Get<BwGameManager>()!;

    bool HasSpawnedAll => enemiesSpawned == currentEnemyCount;

    public void StartLevel(int level)
    {
        Pace = MathF.Min(1, 0.25f + 0.025f * (level - 1));
        currentEnemyCount = baseEnemyCount + enemyCountIncrease * (level - 1);
        enemiesSpawned = 0;
        enemiesRemaining = currentEnemyCount;
        spawnPositions = RandomPositions(currentEnemyCount);
        Every(spawnInterval, SpawnEnemy, FirstSpawnDelay);
    }

    Vector2[] RandomPositions(int count)
    {
        var lowerLeft = enemySpawnArea.Min with { Y = MathF.Max(enemySpawnArea.Min.Y, LowestEnemyY) };
        var upperRight = enemySpawnArea.Max with { Y = MathF.Min(enemySpawnArea.Max.Y, HighestEnemyY) };
        // Scattering needs the same gap in both directions, so the area is compressed for it.
        var compressedArea = new Rect(lowerLeft / EnemyAspect, upperRight / EnemyAspect);
        var compressedPositions = Random.Scatter(count, compressedArea, EnemyGap);
        return [.. compressedPositions.Select(position => position * EnemyAspect)];
    }

    public void StopLevel() => Cancel(SpawnEnemy);

    void SpawnEnemy()
    {
        var isPlainBalloon = Random.Chance(meleeEnemyPercent);
        var template = isPlainBalloon ? Templates.PlainBalloon : Templates.BalloonWithRaccoon;
        template.Instantiate(Node, new(spawnPositions[enemiesSpawned], 0));
        enemiesSpawned++;
        if (HasSpawnedAll) Cancel(SpawnEnemy);
    }

    public void OnEnemyDestroyed()
    {
        enemiesRemaining--;
        if (enemiesRemaining == 0) Game.LevelWin();
    }

    /// <summary>Points the guide hand at a raccoon when only raccoons are left, so that the child learns to shoot them too.</summary>
    protected override void OnUpdate()
    {
        // Only ranged enemies have a raccoon.
        if (Node.GetInChildren<BwRangedEnemy>() is not { } raccoon) return;
        var areOnlyRaccoonsLeft = HasSpawnedAll && Node.GetInChildren<BwMeleeEnemy>() == null;
        if (areOnlyRaccoonsLeft) Game.ShowGuideHand(raccoon);
    }
}
