namespace Whale.Engine;

/// <summary>A group of sounds that share a volume.</summary>
public sealed class SoundGroup
{
    /// <summary>The volume of the group if it weren't muted.</summary>
    float unmutedVolume = 1;

    float targetVolume = 1;
    float secondsToTarget;

    /// <summary>The volume at which the group is heard: 0 while it is muted.</summary>
    public float Volume => IsMuted ? 0 : unmutedVolume;

    /// <summary>Whether the group is muted. The volume that was set applies again afterwards.</summary>
    public bool IsMuted { get; set; }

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
        var remainingChange = targetVolume - unmutedVolume;
        unmutedVolume = isFading ? unmutedVolume + remainingChange * seconds / secondsToTarget : targetVolume;
        secondsToTarget -= seconds;
    }
}
