namespace Whale.Kit;

/// <summary>Mutes and unmutes a game. The choice is saved, and applies to every scene of the game as soon as the scene opens.</summary>
public sealed class Mute(string setting) : Component
{
    /// <summary>Raised when the game is muted or unmuted.</summary>
    internal Signal Changed { get; } = new();

    /// <summary>Whether the game is muted.</summary>
    public bool IsOn
    {
        get => Settings.GetInt(setting) == 1;
        set
        {
            Settings.Set(setting, value ? 1 : 0);
            Settings.Save();
            Sound.IsMuted = value;
            Changed.Raise();
        }
    }

    protected override void OnCreate() => Sound.IsMuted = IsOn;
}
