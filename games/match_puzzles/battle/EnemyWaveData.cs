namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Enemies of one kind who come one after the other.</summary>
/// <param name="spawnInterval">Seconds between two of them.</param>
/// <param name="delayBeforeSpawn">Seconds before the first one.</param>
public sealed record EnemyWaveData(GyEnemyType enemyType, int count, float spawnInterval, float delayBeforeSpawn);
