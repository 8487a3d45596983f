namespace Whale.Engine;

/// <summary>A group of sounds that share a volume.</summary>
public sealed class SoundGroup
{
    float targetVolume = 1;
    float secondsToTarget;

    public float Volume { get; private set; } = 1;

    /// <summary>Changes the volume, immediately or gradually over this many seconds.</summary>
    public void FadeTo(float volume, float seconds = 0)
    {
        targetVolume = volume;
        secondsToTarget = seconds;
        // Sets the volume at once if there is no time to wait for.
        Advance(0);
    }

    internal void Advance(float seconds)
    {
        var isFading = seconds < secondsToTarget;
        var remainingChange = targetVolume - Volume;
        Volume = isFading ? Volume + remainingChange * seconds / secondsToTarget : targetVolume;
        secondsToTarget -= seconds;
    }
}
