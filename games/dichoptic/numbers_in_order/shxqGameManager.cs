namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>
/// Saves which eye is trained, and the current level. Despite the name, the rules of the game are in <see cref="shxqLevelManager"/>.
/// </summary>
public sealed class shxqGameManager : Component
{
    const string EyeSetting = "GameMode";
    const string LevelSetting = "CurrentLevel";

    /// <summary>The eye that is trained. Only this eye sees the numbered bubbles.</summary>
    public Eye GameMode
    {
        get => Settings.GetInt(EyeSetting) == 0 ? Eye.Left : Eye.Right;
        set => Save(EyeSetting, value == Eye.Left ? 0 : 1);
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
