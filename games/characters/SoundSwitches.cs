namespace Whale.Characters;

/// <summary>Connects the switches for music and sounds to <see cref="SoundManager"/>.</summary>
sealed class SoundSwitches : Component
{
    public Toggle musicToggle, soundToggle;

    protected override void OnStart()
    {
        var soundManager = SoundManager.Instance!;
        musicToggle.IsOn = !soundManager.IsMusicOff;
        soundToggle.IsOn = !soundManager.IsSoundOff;
        musicToggle.Changed.Add(isOn => soundManager.IsMusicOff = !isOn);
        soundToggle.Changed.Add(isOn => soundManager.IsSoundOff = !isOn);
    }
}
