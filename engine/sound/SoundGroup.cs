namespace Whale.Engine;

/// <summary>Sounds that are turned up and down together.</summary>
public sealed class SoundGroup
{
    float target = 1;
    float secondsLeft;

    public float Volume { get; private set; } = 1;

    /// <summary>Moves the volume there, at once or over some seconds.</summary>
    public void FadeTo(float volume, float seconds = 0)
    {
        target = volume;
        secondsLeft = seconds;
        Advance(0);
    }

    internal void Advance(float seconds)
    {
        Volume = seconds < secondsLeft ? Volume + (target - Volume) * seconds / secondsLeft : target;
        secondsLeft -= seconds;
    }
}
