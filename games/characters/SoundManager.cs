namespace Whale.Characters;

/// <summary>Stores whether the child wants music and sounds, and sets the volumes accordingly.</summary>
public sealed class SoundManager : Singleton<SoundManager>
{
    // In both settings, 1 means on and 0 means off.
    const string MusicSetting = "MusicPreference";
    const string SoundSetting = "SoundPreference";

    /// <summary>Whether the game has a switch for the music alone. If not, a choice made in another game doesn't count here.</summary>
    public bool HasMusicSwitch { get; init; } = true;

    public bool IsMusicOff
    {
        get => HasMusicSwitch && Settings.GetInt(MusicSetting, 1) == 0;
        set => Save(MusicSetting, isOff: value);
    }

    /// <summary>Whether the child has switched the sounds off. In games with a mute switch, that switch stores the choice.</summary>
    public bool IsSoundOff
    {
        get
        {
            if (MuteSwitch) return MuteSwitch.IsOn; // on means muted
            return Settings.GetInt(SoundSetting, 1) == 0;
        }
        set
        {
            if (MuteSwitch) MuteSwitch.IsOn = value;
            else Save(SoundSetting, isOff: value);
        }
    }

    /// <summary>The switch that mutes the whole game, including the music. Null in games that don't have this switch.</summary>
    Mute? MuteSwitch => World.SceneRoot.Get<Mute>();

    protected override void OnAwake() => SetVolumes(fadeSeconds: 0);

    void Save(string key, bool isOff)
    {
        Settings.Set(key, isOff ? 0 : 1);
        Settings.Save();
        SetVolumes(fadeSeconds: 0.2f);
    }

    void SetVolumes(float fadeSeconds)
    {
        Sound.Music.FadeTo(IsMusicOff ? 0 : 1, fadeSeconds);
        // Only the music fades, because other sounds are short. The mute switch changes the volume of the whole game instead.
        if (!MuteSwitch) Sound.Effects.FadeTo(IsSoundOff ? 0 : 1);
    }
}
