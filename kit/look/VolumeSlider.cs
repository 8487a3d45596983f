namespace Whale.Kit;

/// <summary>
/// Lets a slider set the volume of sounds, and saves the volume. The saved volume applies even while the slider is hidden. A player who
/// moves the slider wants to hear the new volume, so this also unmutes the sounds.
/// </summary>
sealed class VolumeSlider(Slider slider, string setting, float defaultVolume, ControlledSounds sounds) : Component
{
    protected override void OnCreate()
    {
        slider.Value = Settings.GetFloat(setting, defaultVolume);
        sounds.SetVolume(Sound, slider.Value);
        slider.Changed.Add(ChangeVolume);
        slider.Dropped.Add(() => Settings.Save());
    }

    void ChangeVolume(float volume)
    {
        Settings.Set(setting, volume);
        sounds.SetVolume(Sound, volume);
        Unmute();
    }

    /// <summary>Turns on each switch that mutes all sounds of this slider. A switch that mutes only some of them stays off.</summary>
    void Unmute()
    {
        if (Node.Get<Mute>() is { IsOn: true } mute) mute.IsOn = false;
        foreach (var soundSwitch in World.FindAll<SoundSwitch>())
        {
            var mutesAllSounds = soundSwitch.Sounds == sounds || soundSwitch.Sounds == ControlledSounds.All;
            if (mutesAllSounds) soundSwitch.TurnOn();
        }
    }
}
