namespace Whale.Engine;

/// <summary>
/// Plays a clip that can be stopped, paused or changed while it plays. It stops when its node is hidden. If you need none of this, use
/// <see cref="Sound.Play"/>.
/// </summary>
public sealed class SoundSource : Component
{
    /// <summary>The latest playback of the clip, which may be over. Null if the source has never played.</summary>
    Voice? voice;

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

    /// <summary>Whether the source belongs to <see cref="Sound.Music"/> instead of <see cref="Sound.Effects"/>.</summary>
    public bool IsMusic { get; set; }

    /// <summary>Whether the clip starts by itself each time the source's node is shown.</summary>
    public bool PlaysWhenShown { get; set; }

    public bool IsPlaying => voice is { IsPlaying: true };

    /// <summary>Position in the clip in seconds, or 0 when it is over.</summary>
    public float Position => voice is { IsOver: false } ? (float)voice.Position : 0;

    /// <summary>Plays the clip from its start.</summary>
    public void Play()
    {
        Stop();
        if (Clip == null) return;
        var group = IsMusic ? Sound.Music : Sound.Effects;
        voice = new Voice(Clip, group) { Source = this };
        Sound.Begin(voice);
    }

    public void Pause()
    {
        if (voice != null) voice.IsPaused = true;
    }

    public void Resume()
    {
        if (voice != null) voice.IsPaused = false;
    }

    public void Stop() => voice?.Stop();

    protected internal override void OnEnable()
    {
        if (PlaysWhenShown) Play();
    }

    protected internal override void OnDisable() => Stop();
}
