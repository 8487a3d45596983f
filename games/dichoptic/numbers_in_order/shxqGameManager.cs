namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>What is kept of the game: which eye trains, and how far it has come.</summary>
public sealed class shxqGameManager : Component
{
    const string ModeSetting = "GameMode";
    const string LevelSetting = "CurrentLevel";

    /// <summary>The eye that sees the numbers.</summary>
    public Eye GameMode
    {
        get => Settings.GetInt(ModeSetting) == 0 ? Eye.Left : Eye.Right;
        set => Save(ModeSetting, value == Eye.Left ? 0 : 1);
    }

    public int CurrentLevel
    {
        get => Settings.GetInt(LevelSetting, 1);
        set => Save(LevelSetting, value);
    }

    void Save(string setting, int value)
    {
        Settings.Set(setting, value);
        Settings.Save();
    }
}
