namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>A battle: it is won when all waves have come and nobody of them stands. Without waves it never ends.</summary>
public sealed record LevelData(string levelName, float timeBetweenWaves, params EnemyWaveData[] enemyWaves)
{
    /// <summary>How much its enemies stand and deal out. Many at once are weaker, so that no level is a wall.</summary>
    public float Strength { get; init; } = 1;

    /// <summary>How much more they stand than they deal out: a crowd of weak ones isn't gone at once.</summary>
    public float Toughness { get; init; } = 1;

    public bool isEndless => enemyWaves.Length == 0;
}
