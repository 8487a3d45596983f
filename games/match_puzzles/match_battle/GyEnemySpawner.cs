namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Creates the enemies of a level, wave by wave, and reports when all of them are beaten.</summary>
public sealed class GyEnemySpawner : Component
{
    const float DifficultyPerWave = 0.1f, SpawnX = -0.6f;

    /// <summary>Offsets from the hero at which enemies stop and strike. Each new enemy gets the next one.</summary>
    static readonly Vector2[] Stands = [new(2, 0), new(2.9f, -0.8f), new(2.6f, 0.8f), new(4.2f, 0.1f), new(4.9f, -0.8f), new(4.6f, 0.9f)];

    readonly List<GyEnemy> activeEnemies = [];
    int sent;

    public required GyPlayer player;

    /// <summary>Raised for each enemy that is beaten.</summary>
    public Signal<GyEnemy> EnemyDied { get; } = new();

    public Signal LevelCompleted { get; } = new();

    public void StartLevel(LevelData level) => Run(level.isEndless ? SpawnEndless() : SpawnWaves(level));

    public void StopSpawning() => StopCoroutines();

    public void Clear()
    {
        StopSpawning();
        foreach (var node in Node.Children) node.Destroy();
        activeEnemies.Clear();
    }

    IEnumerator<Wait> SpawnWaves(LevelData level)
    {
        foreach (var wave in level.enemyWaves)
        {
            if (wave != level.enemyWaves[0]) yield return Wait.Seconds(level.timeBetweenWaves);
            yield return Wait.For(SpawnWave(wave));
        }
        yield return Wait.While(() => activeEnemies.Count > 0);
        LevelCompleted.Raise();
    }

    /// <summary>Creates wave after wave, endlessly. Each wave is stronger than the previous one, and worth more points.</summary>
    IEnumerator<Wait> SpawnEndless()
    {
        for (var wave = 1; ; wave++) yield return Wait.For(SpawnWave(GyLevelManager.GenerateEndlessWave(wave, Random), 1 + DifficultyPerWave * wave));
    }

    IEnumerator<Wait> SpawnWave(EnemyWaveData wave, float difficulty = 1)
    {
        yield return Wait.Seconds(wave.delayBeforeSpawn);
        for (var i = 0; i < wave.count; i++)
        {
            if (i > 0) yield return Wait.Seconds(wave.spawnInterval);
            var stand = Stands[sent++ % Stands.Length];
            var enemy = new GyEnemy { Kind = EnemyKind.All[(int)wave.enemyType].Times(difficulty), player = player, Stand = stand, Died = OnEnemyDied };
            Node.AddChild("Enemy").At(SpawnX, player.Node.Position2D.Y + stand.Y).Add(enemy);
            activeEnemies.Add(enemy);
        }
    }

    void OnEnemyDied(GyEnemy enemy)
    {
        activeEnemies.Remove(enemy);
        EnemyDied.Raise(enemy);
    }
}
