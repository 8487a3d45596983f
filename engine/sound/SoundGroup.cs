namespace Whale.Engine;

/// <summary>A group of sounds that share a volume.</summary>
public sealed class SoundGroup
{
    float target = 1;
    float secondsLeft;

    public float Volume { get; private set; } = 1;

    /// <summary>Changes the volume, immediately or gradually over this many seconds.</summary>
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
