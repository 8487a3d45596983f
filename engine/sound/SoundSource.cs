namespace Whale.Engine;

/// <summary>
/// Plays a clip of its own, and one-shots over it. Stopped by hiding it. For a sound that nobody needs to stop,
/// <see cref="Sound.Play"/> is enough.
/// </summary>
public sealed class SoundSource : Component
{
    Voice? own;

    /// <summary>What <see cref="Play"/> plays; another clip cuts the old one off.</summary>
    public SoundClip? Clip
    {
        get;
        set
        {
            if (value != field) Cut();
            field = value;
        }
    }

    /// <summary>From 0 to 1; one-shots have theirs on top.</summary>
    public float Volume { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    /// <summary>Speed and pitch in one: 2 is an octave higher, below 0 is backwards.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loops { get; set; }
    public bool IsMuted { get; set; }

    /// <summary>Whether it is turned up and down with the music and not with the effects.</summary>
    public bool IsMusic { get; set; }

    /// <summary>Begins by itself, each time the source comes into view.</summary>
    public bool PlaysWhenShown { get; set; }

    /// <summary>Whether the clip is heard.</summary>
    public bool IsClipPlaying => own is { IsPlaying: true };

    /// <summary>Whether anything of this source is heard, one-shots too.</summary>
    public bool IsPlaying => Sound.IsPlaying(this);

    /// <summary>Seconds into the clip; 0 when it is over.</summary>
    public float Position
    {
        get => own is { IsOver: false } ? (float)own.Position : 0;
        set
        {
            if (own is { IsOver: false }) Begin(value, own.IsPaused);
        }
    }

    /// <summary>Plays the clip from its start.</summary>
    public void Play() => Begin(0);

    /// <summary>Plays a sound over whatever the source is playing.</summary>
    public void PlayOnce(SoundClip? clip, float volume = 1)
    {
        if (clip != null) Sound.Begin(new Voice(clip, Group, volume) { Source = this, IsOneShot = true });
    }

    /// <summary>Holds the clip where it is; one-shots go on.</summary>
    public void Pause()
    {
        if (own != null) own.IsPaused = true;
    }

    public void Resume()
    {
        if (own != null) own.IsPaused = false;
    }

    /// <summary>Ends the clip and all one-shots.</summary>
    public void Stop() => Sound.Stop(this);

    protected internal override void OnEnable()
    {
        if (PlaysWhenShown) Play();
    }

    protected internal override void OnDisable() => Stop();

    SoundGroup Group => IsMusic ? Sound.Music : Sound.Effects;

    void Begin(float position, bool isPaused = false)
    {
        Cut();
        if (Clip != null) Sound.Begin(own = new Voice(Clip, Group, 1, position) { Source = this, IsPaused = isPaused });
    }

    void Cut() => own?.Stop();
}
