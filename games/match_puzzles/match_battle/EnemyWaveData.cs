namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>A wave of enemies of one kind, which come one after the other.</summary>
/// <param name="spawnInterval">Seconds between two enemies.</param>
/// <param name="delayBeforeSpawn">Seconds before the first enemy, in addition to <see cref="LevelData.timeBetweenWaves"/>.</param>
public sealed record EnemyWaveData(GyEnemyType enemyType, int count, float spawnInterval, float delayBeforeSpawn);
