using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// One playback of a clip. <see cref="Position"/> follows the world's clock, while the audio thread has a separate position. The volume
/// changes gradually, so that no start, stop or jump is heard as a click.
/// </summary>
sealed class Voice(SoundClip clip, SoundGroup group, float volume, float from = 0)
{
    /// <summary>Seconds from silence to full volume, or back. A faster change would be heard as a click.</summary>
    const float ClickFade = 0.004f;

    /// <summary>Seconds over which a sound fades out when the same sound is played again.</summary>
    const float ReplaceFade = 0.05f;

    /// <summary>Maximum delay in seconds between the world's clock and the audible sound.</summary>
    const float MaxLag = 0.25f;

    float sourceVolume = 1;
    float pitch = 1;
    float fade = ClickFade;
    float sinceOver;
    bool hasEnded;

    // Volume for the audio thread. It is set at the end of each frame, so that a new scene can lower the volume before anything is heard.
    float targetVolume;
    bool isHeld = true;

    Task<float[]>? fetched;
    double mixPosition = from * SoundClip.Rate;
    float mixVolume;

    public SoundClip Clip => clip;

    /// <summary>The source whose settings the voice follows, or null.</summary>
    public SoundSource? Source { get; init; }

    /// <summary>Whether this is a sound effect from <see cref="Sound.Play"/>, and not music or a <see cref="SoundSource"/>.</summary>
    public bool IsOneShot { get; init; }

    public float PitchFactor { get; set; } = 1;

    /// <summary>Whether the voice fades out because the same sound was played again.</summary>
    public bool IsReplaced { get; set; }

    public float Volume => volume * sourceVolume * group.Volume;
    public double Position { get; private set; } = from;
    public bool Loops { get; set; }
    public bool IsPaused { get; set; }
    public bool IsStopped { get; private set; }
    public bool IsOver => IsStopped || hasEnded;
    public bool IsPlaying => !IsOver && !IsPaused;

    /// <summary>Whether the sound has faded out.</summary>
    public bool IsInaudible => sinceOver > fade + MaxLag;

    public void Stop(float fade = ClickFade)
    {
        if (IsStopped) return;
        this.fade = fade;
        IsStopped = true;
    }

    /// <summary>Continues the sound after a call to <see cref="Stop"/>.</summary>
    public void Resume() => (IsStopped, sinceOver) = (false, 0);

    public void Advance(float seconds, float appVolume, bool isAppPaused)
    {
        if (!isAppPaused) Advance(seconds);
        isHeld = IsStopped || IsPaused || isAppPaused;
        targetVolume = isHeld || IsReplaced ? 0 : Volume * appVolume;
    }

    void Advance(float seconds)
    {
        UpdateFromSource();
        if (IsOver) sinceOver += seconds;
        else if (!IsPaused)
        {
            Position = Wrap(Position + seconds * pitch, clip.Length);
            hasEnded = !Loops && (Position < 0 || Position > clip.Length - 1e-5);
        }
    }

    public void UpdateFromSource()
    {
        if (Source)
        {
            sourceVolume = Source.IsMuted ? 0 : Source.Volume;
            pitch = Source.Pitch;
            Loops = Source.Loops;
        }
        else if (Source is { IsDestroyed: true }) Stop();
    }

    /// <summary>Adds the voice to the mix. Runs on the audio thread.</summary>
    public void Mix(Span<float> mix, bool isAppMinimized, Log log)
    {
        fetched ??= clip.Fetch(log);
        if (!fetched.IsCompletedSuccessfully) return;
        var samples = fetched.Result;
        var (isHeld, targetVolume) = isAppMinimized ? (true, 0) : (this.isHeld, this.targetVolume);
        var step = 1 / ((IsReplaced ? ReplaceFade : fade) * SoundClip.Rate);
        var fadeOutStart = Loops ? double.PositiveInfinity : samples.Length - ClickFade * SoundClip.Rate;
        foreach (ref var sample in mix)
        {
            mixVolume += Math.Clamp((mixPosition < fadeOutStart ? targetVolume : 0) - mixVolume, -step, step);
            var index = (int)mixPosition;
            if (isHeld && mixVolume == 0 || mixPosition < 0 || index >= samples.Length) return;
            var next = index + 1 < samples.Length ? samples[index + 1] : Loops ? samples[0] : 0;
            sample += mixVolume * float.Lerp(samples[index], next, (float)(mixPosition - index));
            mixPosition = Wrap(mixPosition + pitch * PitchFactor, samples.Length);
        }
    }

    double Wrap(double position, double length) => Loops ? position - length * Math.Floor(position / length) : position;
}
