namespace Whale.Kit;

/// <summary>Lets a slider set the volume of sounds, and saves it. The saved volume applies even while the slider is hidden.</summary>
sealed class VolumeSlider(Slider slider, string setting, float defaultVolume, Action<Sound, float> setVolume) : Component
{
    protected override void OnCreate()
    {
        slider.Value = Settings.GetFloat(setting, defaultVolume);
        setVolume(Sound, slider.Value);
        slider.Changed.Add(StoreAndApply);
        slider.Dropped.Add(() => Settings.Save());
    }

    void StoreAndApply(float volume)
    {
        Settings.Set(setting, volume);
        setVolume(Sound, volume);
    }
}
