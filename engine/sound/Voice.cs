using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// One playing of a clip. The world's clock says where it is and when it ends. The sound card's thread follows with a count
/// of its own and changes the loudness only little by little, so that no start, stop or jump clicks.
/// </summary>
sealed class Voice(SoundClip clip, SoundGroup group, float volume, float from = 0)
{
    /// <summary>The seconds from silence to full loudness, or back, that no ear takes for a click.</summary>
    const float ClickFade = 0.004f;

    /// <summary>The seconds in which a sound makes room for its next playing.</summary>
    const float ReplaceFade = 0.05f;

    /// <summary>Seconds that the sound card may be behind the world.</summary>
    const float MaxLag = 0.25f;

    float sourceVolume = 1;
    float pitch = 1;
    float fade = ClickFade;
    float sinceOver;
    bool hasEnded;

    // What the sound card's thread goes by. It is told at the end of each frame, when a new scene has read its switches.
    float targetVolume;
    bool isHeld = true;

    Task<float[]>? fetched;
    double mixPosition = from * SoundClip.Rate;
    float mixVolume;

    public SoundClip Clip => clip;

    /// <summary>The source whose settings it follows, if it has one.</summary>
    public SoundSource? Source { get; init; }

    /// <summary>A sound that plays to its end, whatever becomes of the caller.</summary>
    public bool IsOneShot { get; init; }

    /// <summary>What its pitch is heard at; the time that it takes in the world is the same.</summary>
    public float PitchFactor { get; set; } = 1;

    /// <summary>Another playing of the same sound is heard in its place.</summary>
    public bool IsReplaced { get; set; }

    public float Volume => volume * sourceVolume * group.Volume;
    public double Position { get; private set; } = from;
    public bool Loops { get; set; }
    public bool IsPaused { get; set; }
    public bool IsStopped { get; private set; }
    public bool IsOver => IsStopped || hasEnded;
    public bool IsPlaying => !IsOver && !IsPaused;

    /// <summary>Whether nothing is left of it to hear.</summary>
    public bool IsGone => sinceOver > fade + MaxLag;

    public void Stop(float fade = ClickFade)
    {
        if (IsStopped) return;
        this.fade = fade;
        IsStopped = true;
    }

    /// <summary>Takes a stop back.</summary>
    public void Resume() => (IsStopped, sinceOver) = (false, 0);

    public void Advance(float seconds, float appVolume, bool isAppPaused)
    {
        if (!isAppPaused) Advance(seconds);
        isHeld = IsStopped || IsPaused || isAppPaused;
        targetVolume = isHeld || IsReplaced ? 0 : Volume * appVolume;
    }

    void Advance(float seconds)
    {
        Follow();
        if (IsOver) sinceOver += seconds;
        else if (!IsPaused)
        {
            Position = Wrap(Position + seconds * pitch, clip.Length);
            hasEnded = !Loops && (Position < 0 || Position > clip.Length - 1e-5);
        }
    }

    public void Follow()
    {
        if (Source)
        {
            sourceVolume = Source.IsMuted ? 0 : Source.Volume;
            pitch = Source.Pitch;
            Loops = Source.Loops;
        }
        else if (Source is { IsDestroyed: true }) Stop();
    }

    /// <summary>Adds what is heard of it. Runs on the sound card's thread.</summary>
    public void Mix(Span<float> mix, bool isAppAway, Log log)
    {
        fetched ??= clip.Fetch(log);
        if (!fetched.IsCompletedSuccessfully) return;
        var samples = fetched.Result;
        var (isHeld, targetVolume) = isAppAway ? (true, 0) : (this.isHeld, this.targetVolume);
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
