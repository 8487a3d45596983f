namespace Whale.Vision.GaborTraining;

/// <summary>Plays a sound for a right or a wrong answer. If the scene sets no sounds, it plays plain tones.</summary>
public sealed class zyzzAudioFeedback : Component
{
    static readonly SoundClip High = Beep(800, 0.15f);
    static readonly SoundClip Low = Beep(300, 0.2f);

    public SoundClip? correctSound, incorrectSound;
    const float correctVolume = 0.5f, incorrectVolume = 0.5f;

    public void PlayCorrectSound() => Sound.Play(correctSound ?? High, correctVolume);
    public void PlayIncorrectSound() => Sound.Play(incorrectSound ?? Low, incorrectVolume);

    /// <summary>Creates a tone that fades in and out.</summary>
    static SoundClip Beep(float hertz, float seconds)
    {
        var samples = new float[(int)MathF.Round(seconds * SoundClip.Rate)];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = MathF.Sin(MathF.Tau * hertz * i / SoundClip.Rate) * MathF.Sin(MathF.PI * i / samples.Length);
        return new SoundClip("Beep", samples);
    }
}
