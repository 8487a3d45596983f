namespace Whale.Characters;

/// <summary>The switches with which a child turns off what it doesn't want to hear.</summary>
sealed class SoundSwitches : Component
{
    public Toggle musicToggle, soundToggle;

    protected override void OnStart()
    {
        var sounds = SoundManager.Instance!;
        (musicToggle.IsOn, soundToggle.IsOn) = (!sounds.IsMusicOff, !sounds.IsSoundOff);
        musicToggle.Changed.Add(isOn => sounds.IsMusicOff = !isOn);
        soundToggle.Changed.Add(isOn => sounds.IsSoundOff = !isOn);
    }
}
