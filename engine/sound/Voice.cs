using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// One playback of a clip. <see cref="Position"/> follows the world's clock, while the audio thread has a separate position. The volume
/// changes gradually, so that no start or stop is heard as a click.
/// </summary>
sealed class Voice(SoundClip clip, SoundGroup group, float volume = 1)
{
    /// <summary>Seconds from silence to full volume, or back. A faster change would be heard as a click.</summary>
    const float MinFadeSeconds = 0.004f;

    /// <summary>Seconds over which a sound fades out when the same sound is played again.</summary>
    const float ReplaceFadeSeconds = 0.05f;

    /// <summary>Maximum delay in seconds between the world's clock and the audible sound.</summary>
    const float MaxLagSeconds = 0.25f;

    /// <summary>A clip is over when its position is within this many seconds of its end, because of rounding errors.</summary>
    const double EndTolerance = 1e-5;

    // The voice copies these values from its source in each frame.
    float sourceVolume = 1;
    float pitch = 1;

    /// <summary>Seconds that the volume takes from 1 to 0.</summary>
    float fadeSeconds = MinFadeSeconds;

    /// <summary>Whether the clip has played to its end.</summary>
    bool hasEnded;

    float secondsSinceOver;

    // Settings for the audio thread. They change only at the end of each frame. So if a scene starts music and then lowers the volume, the
    // music isn't loud at first.
    float targetVolume;

    /// <summary>Whether to fade out, and then to stay at the same position in the clip.</summary>
    bool isPausedOrStopped = true; // until the first frame ends

    // Only the audio thread uses these.
    Task<float[]>? samplesTask;
    double mixPosition;
    float mixVolume;

    public SoundClip Clip => clip;

    /// <summary>The source whose settings the voice follows, or null.</summary>
    public SoundSource? Source { get; init; }

    /// <summary>Whether this is a sound effect from <see cref="Sound.Play"/>, and not music or a <see cref="SoundSource"/>.</summary>
    public bool IsOneShot { get; init; }

    /// <summary>
    /// Varies the pitch that is heard. <see cref="Position"/> ignores this, so that a clip always takes the same time in the game.
    /// </summary>
    public float PitchFactor { get; set; } = 1;

    /// <summary>Whether the voice fades out because the same sound was played again.</summary>
    public bool IsReplaced { get; set; }

    public float Volume => volume * sourceVolume * group.Volume;

    /// <summary>Position in the clip in seconds.</summary>
    public double Position { get; private set; }

    public bool Loops { get; set; }
    public bool IsPaused { get; set; }
    public bool IsStopped { get; private set; }
    public bool IsOver => IsStopped || hasEnded;
    public bool IsPlaying => !IsOver && !IsPaused;

    /// <summary>Whether the sound has faded out.</summary>
    public bool IsInaudible => secondsSinceOver > fadeSeconds + MaxLagSeconds;

    public void Stop(float fadeSeconds = MinFadeSeconds)
    {
        if (IsStopped) return;
        IsStopped = true;
        this.fadeSeconds = fadeSeconds;
    }

    /// <summary>Continues the sound after a call to <see cref="Stop"/>.</summary>
    public void CancelStop()
    {
        IsStopped = false;
        secondsSinceOver = 0;
    }

    public void Advance(float seconds, float appVolume, bool isAppPaused)
    {
        if (!isAppPaused) AdvancePosition(seconds);
        isPausedOrStopped = IsStopped || IsPaused || isAppPaused;
        targetVolume = isPausedOrStopped || IsReplaced ? 0 : Volume * appVolume;
    }

    void AdvancePosition(float seconds)
    {
        UpdateFromSource();
        if (IsOver)
        {
            secondsSinceOver += seconds;
            return;
        }
        if (IsPaused) return;
        Position = WrapIfLooped(Position + seconds * pitch, clip.Length);
        // A clip that is played backwards ends at its start.
        var isOutsideClip = Position < 0 || Position > clip.Length - EndTolerance;
        hasEnded = !Loops && isOutsideClip;
    }

    /// <summary>Copies the settings of the source. Stops if the source was destroyed.</summary>
    public void UpdateFromSource()
    {
        var wasSourceDestroyed = Source is { IsDestroyed: true };
        if (wasSourceDestroyed) Stop();
        if (!Source) return;
        sourceVolume = Source.Volume;
        pitch = Source.Pitch;
        Loops = Source.Loops;
    }

    /// <summary>Adds the voice to the mix. Runs on the audio thread.</summary>
    public void Mix(Span<float> mix, bool isAppMinimized, Log log)
    {
        samplesTask ??= clip.Fetch(log);
        if (!samplesTask.IsCompletedSuccessfully) return;
        var samples = samplesTask.Result;

        // These values stay the same during the loop, even if the world's thread changes the fields meanwhile.
        var hasToPause = isPausedOrStopped || isAppMinimized;
        var volumeToReach = isAppMinimized ? 0 : targetVolume;
        var currentFadeSeconds = IsReplaced ? ReplaceFadeSeconds : fadeSeconds;
        var maxVolumeChange = 1 / (currentFadeSeconds * SoundClip.Rate);
        // Fades out at the end of the clip, which would otherwise be heard as a click.
        var fadeOutStart = Loops ? double.PositiveInfinity : samples.Length - MinFadeSeconds * SoundClip.Rate;

        // For each sample: fades the volume towards its target, and interpolates between the two samples next to the position.
        foreach (ref var sample in mix)
        {
            var volumeAtPosition = mixPosition < fadeOutStart ? volumeToReach : 0;
            mixVolume += Math.Clamp(volumeAtPosition - mixVolume, -maxVolumeChange, maxVolumeChange);
            var hasFadedOut = hasToPause && mixVolume == 0;
            if (hasFadedOut) return;

            var index = (int)mixPosition;
            var isOutsideClip = mixPosition < 0 || index >= samples.Length;
            if (isOutsideClip) return;
            var nextSample = index + 1 < samples.Length ? samples[index + 1] : Loops ? samples[0] : 0;
            sample += mixVolume * float.Lerp(samples[index], nextSample, (float)(mixPosition - index));
            mixPosition = WrapIfLooped(mixPosition + pitch * PitchFactor, samples.Length);
        }
    }

    /// <summary>Moves a position beyond the end of a loop to the same position from its start.</summary>
    double WrapIfLooped(double position, double length) => Loops ? position - length * Math.Floor(position / length) : position;
}
