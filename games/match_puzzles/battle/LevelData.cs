namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>A battle: it is won when all waves have come and nobody of them stands. Without waves it never ends.</summary>
public sealed record LevelData(string levelName, float timeBetweenWaves, params EnemyWaveData[] enemyWaves)
{
    public bool isEndless => enemyWaves.Length == 0;
}
