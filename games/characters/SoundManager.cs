namespace Whale.Characters;

/// <summary>Stores whether the child wants music and sounds, and sets the volumes accordingly.</summary>
public sealed class SoundManager : Singleton<SoundManager>
{
    /// <summary>Whether the game has a switch for the music alone. If not, a choice made in another game doesn't count here.</summary>
    public bool HasMusicSwitch { get; init; } = true;

    public bool IsMusicOff
    {
        get => HasMusicSwitch && Settings.GetInt("MusicPreference", 1) == 0;
        set => Save("MusicPreference", value ? 0 : 1);
    }

    public bool IsSoundOff
    {
        get => Mute ? Mute.IsOn : Settings.GetInt("SoundPreference", 1) == 0;
        set
        {
            if (Mute) Mute.IsOn = value;
            else Save("SoundPreference", value ? 0 : 1);
        }
    }

    /// <summary>The switch that mutes the whole game, including the music. Null in games that don't have this switch.</summary>
    Mute? Mute => World.SceneRoot.Get<Mute>();

    protected override void OnAwake() => Follow(seconds: 0);

    void Save(string key, int value)
    {
        Settings.Set(key, value);
        Settings.Save();
        Follow(seconds: 0.2f);
    }

    void Follow(float seconds)
    {
        Sound.Music.FadeTo(IsMusicOff ? 0 : 1, seconds);
        if (!Mute) Sound.Effects.FadeTo(IsSoundOff ? 0 : 1);
    }
}
