namespace Whale.Kit;

/// <summary>Lets a switch turn some of the sounds off and on. The game remembers it, also while the switch isn't seen.</summary>
sealed class Hearing(Toggle toggle, string setting, SoundGroup sounds) : Component
{
    protected override void OnStart()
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
        sounds.FadeTo(isOn ? 1 : 0);
    }
}
