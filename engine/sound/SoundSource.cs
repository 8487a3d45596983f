namespace Whale.Engine;

/// <summary>
/// Plays a clip that can be stopped, paused or changed while it plays. It stops when its node is hidden. If you need none of this, use
/// <see cref="Sound.Play"/>.
/// </summary>
public sealed class SoundSource : Component
{
    Voice? own;

    /// <summary>The clip that <see cref="Play"/> plays. Setting another clip stops the current one.</summary>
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

    /// <summary>Factor for speed and pitch: 2 is an octave higher, and a negative value plays backwards.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loops { get; set; }
    public bool IsMuted { get; set; }

    /// <summary>Whether the source belongs to <see cref="Sound.Music"/> instead of <see cref="Sound.Effects"/>.</summary>
    public bool IsMusic { get; set; }

    /// <summary>Whether the clip starts by itself each time the source's node is shown.</summary>
    public bool PlaysWhenShown { get; set; }

    public bool IsPlaying => own is { IsPlaying: true };

    /// <summary>Position in the clip in seconds, or 0 when it is over.</summary>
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
