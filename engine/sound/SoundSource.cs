namespace Whale.Engine;

/// <summary>Plays a clip of its own. Stopped by hiding it. For a sound that nobody needs to stop, <see cref="Sound.Play"/> is enough.</summary>
public sealed class SoundSource : Component
{
    Voice? own;

    /// <summary>What <see cref="Play"/> plays; another clip cuts the old one off.</summary>
    public SoundClip? Clip
    {
        get;
        set
        {
            if (value != field) Stop();
            field = value;
        }
    }

    /// <summary>From 0 to 1.</summary>
    public float Volume { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    /// <summary>Speed and pitch in one: 2 is an octave higher, below 0 is backwards.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loops { get; set; }
    public bool IsMuted { get; set; }

    /// <summary>Whether it is turned up and down with the music and not with the effects.</summary>
    public bool IsMusic { get; set; }

    /// <summary>Begins by itself, each time the source comes into view.</summary>
    public bool PlaysWhenShown { get; set; }

    public bool IsPlaying => own is { IsPlaying: true };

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

    /// <summary>Holds the clip where it is.</summary>
    public void Pause()
    {
        if (own != null) own.IsPaused = true;
    }

    public void Resume()
    {
        if (own != null) own.IsPaused = false;
    }

    public void Stop() => own?.Stop();

    protected internal override void OnEnable()
    {
        if (PlaysWhenShown) Play();
    }

    protected internal override void OnDisable() => Stop();

    void Begin(float position, bool isPaused = false)
    {
        Stop();
        if (Clip != null) Sound.Begin(own = new Voice(Clip, IsMusic ? Sound.Music : Sound.Effects, 1, position) { Source = this, IsPaused = isPaused });
    }
}
