using Whale.Engine.Storage;

namespace Whale.Jumps.SlashDots;

/// <summary>How far the child has come.</summary>
sealed class Util(Settings settings)
{
    const string LEVEL_UNLOCKED = "LEVEL", LAST_LEVEL_PLAYED = "LEVEL_PLAYED", FAILURES = "COUNTGAMEOVER";

    public int LevelUnlocked => Get(LEVEL_UNLOCKED, 1);

    /// <summary>The level that was begun last. One that is higher than all before is open from then on.</summary>
    public int LastLevelPlayed
    {
        get => Get(LAST_LEVEL_PLAYED, 1);
        set
        {
            settings.Set(LEVEL_UNLOCKED, Math.Max(LevelUnlocked, value));
            Keep(LAST_LEVEL_PLAYED, value);
        }
    }

    /// <summary>Failures in a row on the level.</summary>
    public int CountGameOver
    {
        get => Get(FAILURES, 0);
        set => Keep(FAILURES, value);
    }

    int Get(string key, int first) => Math.Min(settings.GetInt(key, first), Level.maxLevel);

    void Keep(string key, int value)
    {
        settings.Set(key, value);
        settings.Save();
    }
}
