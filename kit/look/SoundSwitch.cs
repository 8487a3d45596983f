namespace Whale.Kit;

/// <summary>Lets a switch turn sounds on and off, and saves the choice. The saved choice applies even while the switch is hidden.</summary>
/// <param name="storesMuted">Whether a stored 1 means that the sounds are off. By default, it means that they are on.</param>
sealed class SoundSwitch(Toggle toggle, string setting, bool storesMuted, ControlledSounds sounds) : Component
{
    public ControlledSounds Sounds => sounds;

    protected override void OnCreate()
    {
        var storedValue = Settings.GetFloat(setting, fallback: storesMuted ? 0 : 1);
        toggle.IsOn = storedValue > 0 != storesMuted;
        sounds.SetMuted(Sound, !toggle.IsOn);
        toggle.Changed.Add(SaveAndApply);
    }

    void SaveAndApply(bool isOn)
    {
        Settings.Set(setting, isOn != storesMuted ? 1 : 0);
        Settings.Save();
        sounds.SetMuted(Sound, !isOn);
    }

    public void TurnOn() => toggle.IsOn = true;
}
