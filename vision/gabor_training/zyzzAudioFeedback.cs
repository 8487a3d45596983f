namespace Whale.Vision.GaborTraining;

/// <summary>Lets a right and a wrong answer be heard: by the scene's sounds, or by plain tones.</summary>
public sealed class zyzzAudioFeedback : Component
{
    static readonly SoundClip High = Beep(800, 0.15f);
    static readonly SoundClip Low = Beep(300, 0.2f);

    public SoundClip? correctSound, incorrectSound;
    const float correctVolume = 0.5f, incorrectVolume = 0.5f;

    public void PlayCorrectSound() => Sound.Play(correctSound ?? High, correctVolume);
    public void PlayIncorrectSound() => Sound.Play(incorrectSound ?? Low, incorrectVolume);

    /// <summary>A tone that swells and fades.</summary>
    static SoundClip Beep(float hertz, float seconds)
    {
        var samples = new float[(int)MathF.Round(seconds * SoundClip.Rate)];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = MathF.Sin(MathF.Tau * hertz * i / SoundClip.Rate) * MathF.Sin(MathF.PI * i / samples.Length);
        return new SoundClip("Beep", samples);
    }
}
