namespace Whale.TapGames.TapBird;

/// <summary>Lets the player set the volume of the game, and saves it.</summary>
public sealed class SoundManager : Component
{
    /// <summary>小猫魔法师 uses the same setting.</summary>
    const string MasterVolumeSetting = "MasterVolume";

    public Slider volumeSlider;

    protected override void OnStart()
    {
        volumeSlider.Value = Settings.GetFloat(MasterVolumeSetting, 1);
        SetVolume(volumeSlider.Value);
        volumeSlider.Changed.Add(SetVolume);
    }

    void SetVolume(float volume)
    {
        Settings.Set(MasterVolumeSetting, volume);
        Sound.Music.FadeTo(volume);
        Sound.Effects.FadeTo(volume);
    }
}
