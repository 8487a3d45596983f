namespace Whale.Vision.GaborTraining;

/// <summary>Plays a sound for a right or a wrong answer. If the scene sets no sounds, it plays plain tones.</summary>
public sealed class zyzzAudioFeedback : Component
{
    const float correctVolume = 0.5f;
    const float incorrectVolume = 0.5f;

    static readonly SoundClip HighTone = Tone(hertz: 800, seconds: 0.15f);
    static readonly SoundClip LowTone = Tone(hertz: 300, seconds: 0.2f);

    public SoundClip? correctSound;
    public SoundClip? incorrectSound;

    public void PlayCorrectSound() => Sound.Play(correctSound ?? HighTone, correctVolume);
    public void PlayIncorrectSound() => Sound.Play(incorrectSound ?? LowTone, incorrectVolume);

    /// <summary>Creates a tone that fades in and out.</summary>
    static SoundClip Tone(float hertz, float seconds)
    {
        var samples = new float[(int)MathF.Round(seconds * SoundClip.Rate)];
        for (var i = 0; i < samples.Length; i++)
        {
            var volume = MathF.Sin(MathF.PI * i / samples.Length);
            samples[i] = MathF.Sin(MathF.Tau * hertz * i / SoundClip.Rate) * volume;
        }
        return new SoundClip("Beep", samples);
    }
}
