namespace Whale.Engine;

/// <summary>
/// Plays and mixes all sounds. The world's clock decides how long a sound plays, so a game runs the same without a sound card.
/// <see cref="Speaker"/> sends the mix to the sound card.
/// </summary>
public sealed class Sound(World world)
{
    /// <summary>Maximum amplitude of the mix. A limiter attenuates louder parts.</summary>
    const float MaxAmplitude = 0.9f;

    /// <summary>The limiter's peak level is multiplied by this at each sample. A slow decay avoids distortion.</summary>
    const float PeakDecay = 0.99998f;

    /// <summary>Fade-out time in seconds when the scene changes. This is long enough to hear the click of the pressed button.</summary>
    const float SceneFadeSeconds = 0.5f;

    /// <summary>
    /// Added to <see cref="pitchFraction"/> for each new sound effect. This step is large, so each sound is clearly higher or lower than the
    /// one before. It is the golden ratio, with which the pitches don't repeat.
    /// </summary>
    const float PitchStep = 0.618034f;

    /// <summary>
    /// Everything that is playing. This array is never changed, only replaced with another one, because the audio thread reads it at the
    /// same time.
    /// </summary>
    volatile Voice[] voices = [];

    Voice? music;

    /// <summary>The limiter's peak level: the latest maximum of the mix, which decays slowly.</summary>
    float peakLevel;

    /// <summary>Pitch of the latest sound effect within its range of variation, from 0 to 1.</summary>
    float pitchFraction;

    /// <summary>The volume of the whole app. While the app is muted, this is 0.</summary>
    public float Volume { get => IsMuted ? 0 : field; set => field = Math.Clamp(value, 0, 1); } = 1;

    /// <summary>Whether the whole app is muted. The volume that was set applies again afterwards.</summary>
    public bool IsMuted { get; set; }

    /// <summary>Whether all sounds are paused.</summary>
    public bool IsPaused { get; set; }

    public SoundGroup Music { get; } = new();
    public SoundGroup Effects { get; } = new();

    /// <summary>The sounds of buttons and other controls. If this is null, they belong to the <see cref="Effects"/>.</summary>
    public SoundGroup? Interface { get; set; }

    /// <summary>Whether the app is minimised, and therefore silent.</summary>
    internal bool IsMinimized { get; set; }

    /// <summary>Plays a sound to its end, even if the caller is destroyed.</summary>
    public void Play(SoundClip? clip, float volume = 1)
    {
        if (clip != null) Begin(new Voice(clip, Effects, volume) { IsOneShot = true });
    }

    /// <summary>Plays the sound of a button or another control.</summary>
    public void PlayInterface(SoundClip clip) => Begin(new Voice(clip, Interface ?? Effects) { IsOneShot = true });

    /// <summary>Plays music in a loop. If the same music is already playing, it goes on without a break, even in the next scene.</summary>
    public void PlayMusic(SoundClip? clip)
    {
        if (music is { IsInaudible: false } && music.Clip == clip)
        {
            // If the scene has changed, the music is already fading out.
            music.CancelStop();
            return;
        }

        StopMusic();
        if (clip == null) return;
        music = new Voice(clip, Music) { Loops = true };
        Begin(music);
    }

    public void StopMusic() => music?.Stop(SceneFadeSeconds);

    internal void Begin(Voice voice)
    {
        voice.UpdateFromSource();
        if (voice.IsOneShot)
        {
            ReplaceRepeats(voice);
            pitchFraction = (pitchFraction + PitchStep) % 1;
            var deviation = 2 * pitchFraction - 1; // from -1 to 1
            voice.PitchFactor = 1 + voice.Clip.PitchVariation * deviation;
        }
        voices = [.. voices, voice];
    }

    /// <summary>Fades out earlier playbacks of the same sound, so that twenty coins in a second don't get louder and louder.</summary>
    void ReplaceRepeats(Voice newVoice)
    {
        foreach (var oldVoice in voices)
        {
            var isSameSound = oldVoice.IsOneShot && oldVoice.Clip == newVoice.Clip;
            if (!isSameSound) continue;
            var isOldVoiceLouder = oldVoice.Volume > newVoice.Volume;
            if (!isOldVoiceLouder)
            {
                oldVoice.IsReplaced = true;
                continue;
            }
            // If the louder old voice has started in the same frame, the new voice stays silent. Otherwise, both voices are heard.
            var haveStartedTogether = oldVoice.Position == 0;
            if (haveStartedTogether) newVoice.IsReplaced = true;
        }
    }

    /// <summary>Advances all sounds by this many seconds, and applies what the game has changed in this frame.</summary>
    internal void Advance(float seconds)
    {
        Music.Advance(seconds);
        Effects.Advance(seconds);
        Interface?.Advance(seconds);
        foreach (var voice in voices) voice.Advance(seconds, Volume, IsPaused);
        var hasInaudibleVoices = Array.Exists(voices, static voice => voice.IsInaudible);
        if (hasInaudibleVoices) voices = Array.FindAll(voices, static voice => !voice.IsInaudible);
    }

    /// <summary>Fades out the sounds of the previous scene, and resets all volumes.</summary>
    internal void Reset()
    {
        foreach (var voice in voices)
        {
            // A source that still exists belongs to a node that is kept in the next scene.
            var isKept = voice.Source is { IsDestroyed: false };
            if (isKept) continue;
            // This also stops the music, which has no source. If the next scene plays the same, PlayMusic resumes it.
            voice.Stop(SceneFadeSeconds);
        }
        Volume = 1;
        IsMuted = false;
        IsPaused = false;
        Music.FadeTo(1);
        Music.IsMuted = false;
        Effects.FadeTo(1);
        Effects.IsMuted = false;
        Interface = null;
    }

    /// <summary>Writes the next samples of the mix. Runs on the audio thread.</summary>
    public void Mix(Span<float> mix)
    {
        mix.Clear();
        foreach (var voice in voices) voice.Mix(mix, IsMinimized, world.Log);
        foreach (ref var sample in mix)
        {
            peakLevel = Math.Max(Math.Abs(sample), peakLevel * PeakDecay);
            if (peakLevel > MaxAmplitude) sample *= MaxAmplitude / peakLevel;
        }
    }
}
