namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Lets the player set the volume of the music and the effects, and saves these settings.</summary>
public sealed class YzAudioManager : Component
{
    public Toggle musicToggle, sfxToggle;
    public Slider musicSlider, sfxSlider;

    protected override void OnStart()
    {
        Bind(Sound.Music, musicToggle, "YZ_MusicMuted", musicSlider, "YZ_MusicVolume", defaultVolume: 0.7f);
        Bind(Sound.Effects, sfxToggle, "YZ_SFXMuted", sfxSlider, "YZ_SFXVolume", defaultVolume: 0.8f);
    }

    void Bind(SoundGroup group, Toggle toggle, string mutedSetting, Slider slider, string volumeSetting, float defaultVolume)
    {
        var isMuted = Settings.GetInt(mutedSetting) == 1;
        toggle.IsOn = !isMuted;
        slider.Value = Settings.GetFloat(volumeSetting, defaultVolume);
        toggle.Changed.Add(_ => Apply());
        slider.Changed.Add(_ => Apply());
        Apply();

        void Apply()
        {
            Settings.Set(mutedSetting, toggle.IsOn ? 0 : 1);
            Settings.Set(volumeSetting, slider.Value);
            group.FadeTo(toggle.IsOn ? slider.Value : 0);
        }
    }
}
