namespace Whale.Engine;

/// <summary>
/// Plays and mixes all sounds. The world's clock decides how long a sound plays, so a game runs the same without a sound card.
/// <see cref="Speaker"/> sends the mix to the sound card.
/// </summary>
public sealed class Sound(World world)
{
    /// <summary>Maximum amplitude of the mix. A limiter attenuates louder parts.</summary>
    const float Ceiling = 0.9f;

    /// <summary>The limiter's peak level is multiplied by this at each sample. A slow decay avoids distortion.</summary>
    const float Release = 0.99998f;

    /// <summary>Fade-out time in seconds when the scene changes. This is long enough to hear the click of the pressed button.</summary>
    const float SceneFade = 0.5f;

    /// <summary>The world replaces this array instead of changing it, because the audio thread reads it at the same time.</summary>
    volatile Voice[] voices = [];
    Voice? music;
    float loudest;
    float pitchStep;

    /// <summary>The volume of the whole app.</summary>
    public float Volume { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    /// <summary>Whether all sounds are paused.</summary>
    public bool IsPaused { get; set; }

    public SoundGroup Music { get; } = new();
    public SoundGroup Effects { get; } = new();

    /// <summary>Whether the app is minimised, and therefore silent.</summary>
    internal bool IsMinimized { get; set; }

    /// <summary>Plays a sound to its end, even if the caller is destroyed.</summary>
    public void Play(SoundClip? clip, float volume = 1)
    {
        if (clip != null) Begin(new Voice(clip, Effects, volume) { IsOneShot = true });
    }

    /// <summary>Plays music in a loop. If the same music is already playing, it goes on without a break, even in the next scene.</summary>
    public void PlayMusic(SoundClip? clip)
    {
        if (music is { IsInaudible: false } && music.Clip == clip)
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
        voice.UpdateFromSource();
        if (voice.IsOneShot)
        {
            ReplaceRepeats(voice);
            // Steps of the golden ratio keep consecutive pitches apart.
            pitchStep = (pitchStep + 0.618034f) % 1;
            voice.PitchFactor = 1 + voice.Clip.PitchVariation * (2 * pitchStep - 1);
        }
        voices = [.. voices, voice];
    }

    /// <summary>Fades out earlier playbacks of the same sound, so that twenty coins in a second don't get louder and louder.</summary>
    void ReplaceRepeats(Voice voice)
    {
        foreach (var other in voices)
        {
            if (!other.IsOneShot || other.Clip != voice.Clip) continue;
            if (other.Volume <= voice.Volume) other.IsReplaced = true;
            else if (other.Position == 0) voice.IsReplaced = true;
        }
    }

    /// <summary>Advances all sounds by this many seconds, and applies what the game has changed in this frame.</summary>
    internal void Advance(float seconds)
    {
        Music.Advance(seconds);
        Effects.Advance(seconds);
        var isAnyGone = false;
        foreach (var voice in voices)
        {
            voice.Advance(seconds, Volume, IsPaused);
            isAnyGone |= voice.IsInaudible;
        }
        if (isAnyGone) voices = [.. voices.Where(voice => !voice.IsInaudible)];
    }

    /// <summary>Fades out the sounds of the previous scene, and resets all volumes.</summary>
    internal void Restore()
    {
        foreach (var voice in voices)
            if (!voice.Source) voice.Stop(SceneFade);
        Volume = 1;
        IsPaused = false;
        Music.FadeTo(1);
        Effects.FadeTo(1);
    }

    /// <summary>Writes the next samples of the mix. Runs on the audio thread.</summary>
    public void Mix(Span<float> mix)
    {
        mix.Clear();
        foreach (var voice in voices) voice.Mix(mix, IsMinimized, world.Log);
        foreach (ref var sample in mix)
        {
            loudest = Math.Max(Math.Abs(sample), loudest * Release);
            if (loudest > Ceiling) sample *= Ceiling / loudest;
        }
    }
}
