using static Whale.MatchPuzzles.MatchBattle.GyEnemyType;

namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>The levels, and the waves of the endless level.</summary>
public sealed class GyLevelManager
{
    /// <summary>Shortest time between two enemies of the endless level, in seconds.</summary>
    const float ShortestInterval = 0.5f;

    /// <summary>Each wave of the endless level shortens the pause before it by this many seconds.</summary>
    const float PauseDecrease = 0.05f;

    /// <summary>Shortest pause before a wave of the endless level, in seconds.</summary>
    const float ShortestPause = 1;

    /// <summary>Largest number of enemies in a wave of the endless level.</summary>
    const int MaxWaveSize = 8;

    /// <summary>Number of enemy types in the endless level. The last type, the boss, never appears there.</summary>
    const int EndlessTypeCount = 4;

    /// <summary>Seconds between two enemies at the start of the endless level.</summary>
    public float endlessSpawnInterval = 2;

    /// <summary>Each wave of the endless level shortens the time between two enemies by this many seconds.</summary>
    public float endlessDifficultyIncrease = 0.1f;

    /// <summary>Number of enemies in the first waves of the endless level.</summary>
    public int endlessWaveSize = 3;

    /// <summary>
    /// Each level has a name, the seconds between its waves, and the waves. The first level shows what the numbers of a wave mean.
    /// The delay of a wave is added to the seconds between the waves.
    /// </summary>
    public IReadOnlyList<LevelData> levels =
    [
        new("初次遭遇", 3, [new(Basic, count: 3, spawnInterval: 2, delayBeforeSpawn: 1)]),
        new("小试牛刀", 3, [new(Basic, 5, 1.5f, 1)]),
        new("新的挑战", 4, [new(Basic, 3, 2, 1), new(Fast, 2, 1, 5)]),
        new("混战时刻", 5, [new(Basic, 4, 1.5f, 1), new(Fast, 3, 1, 3), new(Tank, 1, 1, 8)]),
        new("精英之战", 6, [new(Basic, 2, 2, 1), new(Fast, 4, 0.8f, 3), new(Tank, 2, 2, 6), new(Elite, 1, 1, 10)]),
        new("终极Boss", 8, [new(Basic, 3, 1.5f, 1), new(Fast, 2, 1, 4), new(Boss, 1, 1, 8)]),
        new("强化挑战", 5, [new(Fast, 5, 1, 1), new(Tank, 3, 2, 6), new(Elite, 2, 3, 12)]),
        new("速度考验", 3, [new(Fast, 8, 0.5f, 1), new(Elite, 1, 1, 5)]),
        new("坦克军团", 6, [new(Basic, 3, 1, 1), new(Tank, 5, 1.5f, 4), new(Boss, 1, 1, 10)]),
        new("精英围攻", 8, [new(Elite, 4, 2, 1), new(Boss, 2, 3, 8)]),
        new("终极试炼", 10, [new(Fast, 6, 0.8f, 1), new(Tank, 4, 1.5f, 5), new(Elite, 3, 2, 10), new(Boss, 2, 4, 15)]),
        new("无尽挑战", 3, []), // the endless level
    ];

    /// <summary>Returns the level with this number, starting at 1.</summary>
    public LevelData GetLevel(int number) => levels[number - 1];

    /// <summary>
    /// Returns a wave of the endless level. All enemies of a wave are of the same type. Later waves choose from more types, and have more
    /// enemies and shorter pauses.
    /// </summary>
    /// <param name="wave">Number of the wave, starting at 1.</param>
    public EnemyWaveData GenerateEndlessWave(int wave, Dice dice)
    {
        // Every third wave adds a type of enemy, and every fifth wave is larger by one enemy.
        var typeCount = Math.Min(EndlessTypeCount, wave / 3 + 1);
        var type = (GyEnemyType)dice.Range(0, typeCount);
        var enemyCount = Math.Min(endlessWaveSize + wave / 5, MaxWaveSize);
        var interval = MathF.Max(endlessSpawnInterval - endlessDifficultyIncrease * wave, ShortestInterval);
        // In the endless level, nothing else separates the waves.
        var endlessLevel = levels[^1];
        var pause = MathF.Max(endlessLevel.timeBetweenWaves - PauseDecrease * wave, ShortestPause);
        return new(type, enemyCount, interval, delayBeforeSpawn: pause);
    }
}
