namespace Whale.Kit;

/// <summary>Lets a switch turn sounds on and off, and saves the choice. The saved choice applies even while the switch is hidden.</summary>
sealed class SoundSwitch(Toggle toggle, string setting, Action<Sound, float> setVolume) : Component
{
    protected override void OnCreate()
    {
        toggle.IsOn = Settings.GetFloat(setting, 1) > 0;
        SetVolume();
        toggle.Changed.Add(SaveAndApply);
    }

    void SaveAndApply(bool isOn)
    {
        Settings.Set(setting, isOn ? 1 : 0);
        Settings.Save();
        SetVolume();
    }

    void SetVolume() => setVolume(Sound, toggle.IsOn ? 1 : 0);
}
