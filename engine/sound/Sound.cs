namespace Whale.Engine;

/// <summary>
/// All that is heard. How long a sound plays is a matter of the world's clock (at any time scale), so that a game runs
/// the same without a sound card; <see cref="Speaker"/> lets one play the mix.
/// </summary>
public sealed class Sound(World world)
{
    /// <summary>What would be louder is turned down for a moment.</summary>
    const float Ceiling = 0.9f;

    /// <summary>From sample to sample: so slowly that the turning down isn't heard as a rattle.</summary>
    const float Release = 0.99998f;

    /// <summary>Long enough for the click of the button that opened the next scene.</summary>
    const float SceneFade = 0.5f;

    /// <summary>Written by the world, read by the sound card's thread: a change puts a new array in its place.</summary>
    volatile Voice[] voices = [];
    Voice? music;
    float loudest;
    float pitchStep;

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
            music.Resume();
            return;
        }
        StopMusic();
        if (clip != null) Begin(music = new Voice(clip, Music, 1) { Loops = true });
    }

    public void StopMusic() => music?.Stop(SceneFade);

    internal void Begin(Voice voice)
    {
        voice.Follow();
        if (voice.IsOneShot)
        {
            ReplaceRepeats(voice);
            // The golden ratio never comes back to where it was, nor stays near.
            pitchStep = (pitchStep + 0.618034f) % 1;
            voice.PitchFactor = 1 + voice.Clip.Sway * (2 * pitchStep - 1);
        }
        voices = [.. voices, voice];
    }

    /// <summary>Twenty coins in a second are to sound like twenty coins, not like a louder and louder one.</summary>
    void ReplaceRepeats(Voice voice)
    {
        foreach (var other in voices)
        {
            if (!other.IsOneShot || other.Clip != voice.Clip) continue;
            if (other.Volume <= voice.Volume) other.IsReplaced = true;
            else if (other.Position == 0) voice.IsReplaced = true;
        }
    }

    /// <summary>Lets all that the frame has begun or changed be heard.</summary>
    internal void Advance(float seconds)
    {
        Music.Advance(seconds);
        Effects.Advance(seconds);
        var isAnyGone = false;
        foreach (var voice in voices)
        {
            voice.Advance(seconds, Volume, IsPaused);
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
        foreach (var voice in voices) voice.Mix(mix, IsAway, world.Log);
        foreach (ref var sample in mix)
        {
            loudest = Math.Max(Math.Abs(sample), loudest * Release);
            if (loudest > Ceiling) sample *= Ceiling / loudest;
        }
    }
}
