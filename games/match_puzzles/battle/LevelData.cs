namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>A battle. It is won when all waves have come and all enemies are beaten. Without waves it never ends.</summary>
public sealed record LevelData(string levelName, float timeBetweenWaves, params EnemyWaveData[] enemyWaves)
{
    public bool isEndless => enemyWaves.Length == 0;
}
