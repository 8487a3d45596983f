namespace Whale.Characters;

/// <summary>Keeps whether the child wants to hear music and sounds, and sees to it.</summary>
public sealed class SoundManager : Single<SoundManager>
{
    /// <summary>Whether the switch for sounds silences the music too. Such games keep it under a name of its own.</summary>
    public bool MutesAll { get; init; }

    public bool IsMusicOff
    {
        get => Settings.GetInt("MusicPreference", 1) == 0;
        set => Keep("MusicPreference", value ? 0 : 1);
    }

    public bool IsSoundOff
    {
        get => MutesAll ? Settings.GetInt("MutePreference") == 1 : Settings.GetInt("SoundPreference", 1) == 0;
        set
        {
            if (MutesAll) Keep("MutePreference", value ? 1 : 0);
            else Keep("SoundPreference", value ? 0 : 1);
        }
    }

    protected override void OnAwake() => Follow(seconds: 0);

    void Keep(string key, int value)
    {
        Settings.Set(key, value);
        Settings.Save();
        Follow(seconds: 0.2f);
    }

    void Follow(float seconds)
    {
        Sound.Music.FadeTo(IsMusicOff || MutesAll && IsSoundOff ? 0 : 1, seconds);
        Sound.Effects.FadeTo(IsSoundOff ? 0 : 1);
    }
}
