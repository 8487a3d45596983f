namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>Saves which eye is trained, and the current level.</summary>
public sealed class shxqGameManager : Component
{
    const string ModeSetting = "GameMode";
    const string LevelSetting = "CurrentLevel";

    /// <summary>The game has a mode for each eye. Only the chosen eye sees the numbered bubbles.</summary>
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
