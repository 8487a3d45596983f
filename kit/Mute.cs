namespace Whale.Kit;

/// <summary>
/// Turns all sound of a game off and on. The choice is stored, and applies to each scene of the game from its first note.
/// </summary>
public sealed class Mute(string setting) : Component
{
    public bool IsOn
    {
        get => Settings.GetInt(setting) == 1;
        set
        {
            Settings.Set(setting, value ? 1 : 0);
            Settings.Save();
            Follow();
        }
    }

    protected override void OnCreate() => Follow();

    void Follow() => Sound.Volume = IsOn ? 0 : 1;
}
