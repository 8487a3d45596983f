namespace Whale.Characters;

/// <summary>Connects the switches for music and sounds to <see cref="SoundManager"/>.</summary>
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
