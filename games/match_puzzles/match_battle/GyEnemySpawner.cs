namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Creates the enemies of a level, wave by wave, and reports when all of them are beaten.</summary>
public sealed class GyEnemySpawner : Component, IOutlined
{
    /// <summary>In the endless level, each wave raises the enemies' health, damage and reward by this fraction.</summary>
    const float DifficultyPerWave = 0.1f;

    /// <summary>Horizontal position at which enemies appear: just left of the board, which covers the right half of the screen.</summary>
    const float SpawnX = -0.6f;

    /// <summary>Offsets from the hero at which enemies stop and strike. Each new enemy gets the next one.</summary>
    static readonly Vector2[] StandOffsets =
        [new(2, 0), new(2.9f, -0.8f), new(2.6f, 0.8f), new(4.2f, 0.1f), new(4.9f, -0.8f), new(4.6f, 0.9f)];

    /// <summary>The kinds of enemies. Indexed by <see cref="GyEnemyType"/>.</summary>
    public IReadOnlyList<EnemyKind> enemyKinds = EnemyKind.All;

    public required GyPlayer player;

    readonly List<GyEnemy> activeEnemies = [];

    /// <summary>Number of enemies created since the scene opened.</summary>
    int spawnedCount;

    /// <summary>Raised for each enemy that is beaten.</summary>
    public Signal<GyEnemy> EnemyDied { get; } = new();

    /// <summary>Raised when all enemies of the level are beaten.</summary>
    public Signal LevelCompleted { get; } = new();

    /// <summary>The path of each enemy, from where it appears to where it strikes.</summary>
    public IEnumerable<Vector3[]> Outlines => StandOffsets.Select(PathTo);

    Vector3[] PathTo(Vector2 standOffset)
    {
        var standPosition = player.Node.Position2D + standOffset;
        return [new(SpawnPositionOf(standOffset), 0), new(standPosition, 0)];
    }

    /// <summary>Returns where the enemy with this offset appears.</summary>
    Vector2 SpawnPositionOf(Vector2 standOffset) => new(SpawnX, player.Node.Position2D.Y + standOffset.Y);

    /// <param name="levelManager">Generates the waves of the endless level.</param>
    public void StartLevel(LevelData level, GyLevelManager levelManager) =>
        Run(level.isEndless ? SpawnEndless(levelManager) : SpawnWaves(level));

    public void StopSpawning() => StopCoroutines();

    public void Clear()
    {
        StopSpawning();
        foreach (var node in Node.Children) node.Destroy();
        activeEnemies.Clear();
    }

    IEnumerator<Wait> SpawnWaves(LevelData level)
    {
        for (var i = 0; i < level.enemyWaves.Length; i++)
        {
            if (i > 0) yield return Wait.Seconds(level.timeBetweenWaves);
            yield return Wait.For(SpawnWave(level.enemyWaves[i]));
        }
        yield return Wait.While(() => activeEnemies.Count > 0);
        LevelCompleted.Raise();
    }

    /// <summary>Creates wave after wave, endlessly. Each wave is stronger than the previous one, and worth more points.</summary>
    IEnumerator<Wait> SpawnEndless(GyLevelManager levelManager)
    {
        for (var waveNumber = 1; ; waveNumber++)
        {
            var wave = levelManager.GenerateEndlessWave(waveNumber, Random);
            yield return Wait.For(SpawnWave(wave, difficulty: 1 + DifficultyPerWave * waveNumber));
        }
    }

    IEnumerator<Wait> SpawnWave(EnemyWaveData wave, float difficulty = 1)
    {
        yield return Wait.Seconds(wave.delayBeforeSpawn);
        var kind = enemyKinds[(int)wave.enemyType].StrengthenedBy(difficulty);
        for (var i = 0; i < wave.count; i++)
        {
            if (i > 0) yield return Wait.Seconds(wave.spawnInterval);
            SpawnEnemy(kind);
        }
    }

    void SpawnEnemy(EnemyKind kind)
    {
        var standOffset = StandOffsets[spawnedCount % StandOffsets.Length];
        spawnedCount++;
        var enemy = new GyEnemy { Kind = kind, player = player, StandOffset = standOffset, Died = OnEnemyDied };
        var position = SpawnPositionOf(standOffset);
        Node.AddChild("Enemy").At(position.X, position.Y).Add(enemy);
        activeEnemies.Add(enemy);
    }

    void OnEnemyDied(GyEnemy enemy)
    {
        activeEnemies.Remove(enemy);
        EnemyDied.Raise(enemy);
    }
}
