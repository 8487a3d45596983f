namespace Whale.Kit;

/// <summary>Lets a switch turn sounds on and off, and saves the choice. The saved choice applies even while the switch is hidden.</summary>
sealed class SoundSwitch(Toggle toggle, string setting, Action<Sound, float> setVolume) : Component
{
    protected override void OnCreate()
    {
        Follow(Settings.GetFloat(setting, 1) > 0);
        toggle.Changed.Add(isOn =>
        {
            Settings.Set(setting, isOn ? 1 : 0);
            Settings.Save();
            Follow(isOn);
        });
    }

    void Follow(bool isOn)
    {
        toggle.IsOn = isOn;
        setVolume(Sound, isOn ? 1 : 0);
    }
}
