using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// One playing of a clip. The world's clock says where it is and when it ends. The sound card's thread follows with a count
/// of its own and changes the loudness only little by little, so that no start, stop or jump clicks.
/// </summary>
sealed class Voice(SoundClip clip, SoundGroup group, float volume, float from = 0)
{
    /// <summary>The seconds from silence to full loudness, or back, that no ear takes for a click.</summary>
    const float Soft = 0.004f;

    /// <summary>The seconds in which a sound makes room for its next playing.</summary>
    const float Ebb = 0.05f;

    /// <summary>Seconds that the sound card may be behind the world.</summary>
    const float Lag = 0.25f;

    float sourceVolume = 1;
    float pitch = 1;
    float fade = Soft;
    float sinceOver;
    bool hasEnded;

    // What the sound card's thread goes by. It is told at the end of each frame, when a new scene has read its switches.
    float goal;
    bool isHeld = true;

    Task<float[]>? fetched;
    double heardAt = from * SoundClip.Rate;
    float heardVolume;

    public SoundClip Clip => clip;

    /// <summary>The source whose settings it follows, if it has one.</summary>
    public SoundSource? Source { get; init; }

    /// <summary>A sound that plays to its end, whatever becomes of the caller.</summary>
    public bool IsOneShot { get; init; }

    /// <summary>What its pitch is heard at; the time that it takes in the world is the same.</summary>
    public float Bend { get; set; } = 1;

    /// <summary>Another playing of the same sound is heard in its place.</summary>
    public bool IsDrowned { get; set; }

    public float Volume => volume * sourceVolume * group.Volume;
    public double Position { get; private set; } = from;
    public bool Loops { get; set; }
    public bool IsPaused { get; set; }
    public bool IsStopped { get; private set; }
    public bool IsOver => IsStopped || hasEnded;
    public bool IsPlaying => !IsOver && !IsPaused;

    /// <summary>Whether nothing is left of it to hear.</summary>
    public bool IsGone => sinceOver > fade + Lag;

    public void Stop(float fade = Soft)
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
        goal = isHeld || IsDrowned ? 0 : Volume * appVolume;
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
        var (isHeld, goal) = isAppAway ? (true, 0) : (this.isHeld, this.goal);
        var step = 1 / ((IsDrowned ? Ebb : fade) * SoundClip.Rate);
        var lastSwing = Loops ? double.PositiveInfinity : samples.Length - Soft * SoundClip.Rate;
        foreach (ref var sample in mix)
        {
            heardVolume += Math.Clamp((heardAt < lastSwing ? goal : 0) - heardVolume, -step, step);
            var index = (int)heardAt;
            if (isHeld && heardVolume == 0 || heardAt < 0 || index >= samples.Length) return;
            var next = index + 1 < samples.Length ? samples[index + 1] : Loops ? samples[0] : 0;
            sample += heardVolume * float.Lerp(samples[index], next, (float)(heardAt - index));
            heardAt = Wrap(heardAt + pitch * Bend, samples.Length);
        }
    }

    double Wrap(double position, double length) => Loops ? position - length * Math.Floor(position / length) : position;
}
