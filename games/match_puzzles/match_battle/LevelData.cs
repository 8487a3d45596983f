namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>A battle. It is won when all enemies of all waves are beaten. A battle without waves is endless.</summary>
/// <param name="timeBetweenWaves">Seconds from the last enemy of a wave to the next wave, which then begins with its own delay.</param>
public sealed record LevelData(string levelName, float timeBetweenWaves, EnemyWaveData[] enemyWaves)
{
    public bool isEndless => enemyWaves.Length == 0;
}
