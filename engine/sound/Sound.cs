namespace Whale.Engine;

/// <summary>
/// All that is heard. How long a sound plays is a matter of the world's clock (at any time scale), so that a game runs
/// the same without a sound card; <see cref="Speaker"/> lets one play the mix.
/// </summary>
public sealed class Sound
{
    /// <summary>What would be louder is turned down for a moment.</summary>
    const float Ceiling = 0.9f;

    /// <summary>Long enough for the click of the button that opened the next scene.</summary>
    const float SceneFade = 0.5f;

    /// <summary>Written by the world, read by the sound card's thread: a change puts a new array in its place.</summary>
    volatile Voice[] voices = [];
    Voice? music;
    float loudest;

    /// <summary>The volume of the whole app.</summary>
    public float Volume { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    /// <summary>Holds everything where it is.</summary>
    public bool IsPaused { get; set; }

    public SoundGroup Music { get; } = new();
    public SoundGroup Effects { get; } = new();

    /// <summary>Whether the app is out of sight.</summary>
    internal bool IsAway { get; set; }

    /// <summary>Plays a sound to its end, whatever becomes of the caller.</summary>
    public void Play(SoundClip? clip, float volume = 1)
    {
        if (clip != null) Begin(new Voice(clip, Effects, volume) { IsOneShot = true });
    }

    /// <summary>Plays this music from now on. The music that plays already goes on, also from one scene to the next.</summary>
    public void PlayMusic(SoundClip? clip)
    {
        if (music is { IsGone: false } && music.Clip == clip)
        {
            music.GoOn();
            return;
        }
        StopMusic();
        if (clip != null) Begin(music = new Voice(clip, Music, 1) { Loops = true });
    }

    public void StopMusic() => music?.Stop(SceneFade);

    internal void Begin(Voice voice)
    {
        voice.Follow();
        // The same sound twice in one moment would only be twice as loud.
        voice.IsDrowned = voice.IsOneShot && voices.Any(other =>
            other is { Position: 0, IsOver: false } && other.Clip == voice.Clip && other.Volume >= voice.Volume);
        voices = [.. voices, voice];
    }

    internal void Stop(SoundSource source)
    {
        foreach (var voice in voices)
            if (voice.Source == source) voice.Stop();
    }

    internal bool IsPlaying(SoundSource source)
    {
        foreach (var voice in voices)
            if (voice.Source == source && voice.IsPlaying) return true;
        return false;
    }

    internal void Advance(float seconds)
    {
        Music.Advance(seconds);
        Effects.Advance(seconds);
        if (IsPaused) return;
        var isAnyGone = false;
        foreach (var voice in voices)
        {
            voice.Advance(seconds);
            isAnyGone |= voice.IsGone;
        }
        if (isAnyGone) voices = [.. voices.Where(voice => !voice.IsGone)];
    }

    /// <summary>Ends the scene's sounds and puts back what it may have changed. Sources that are kept play on.</summary>
    internal void Restore()
    {
        foreach (var voice in voices)
            if (!voice.Source) voice.Stop(SceneFade);
        Volume = 1;
        IsPaused = false;
        Music.FadeTo(1);
        Effects.FadeTo(1);
    }

    /// <summary>Writes the next moment of what is heard. Runs on the sound card's thread.</summary>
    public void Mix(Span<float> mix)
    {
        mix.Clear();
        foreach (var voice in voices) voice.Mix(mix, Volume, IsPaused || IsAway);
        foreach (ref var sample in mix)
        {
            loudest = Math.Max(Math.Abs(sample), loudest * 0.9998f);
            if (loudest > Ceiling) sample *= Ceiling / loudest;
        }
    }
}
