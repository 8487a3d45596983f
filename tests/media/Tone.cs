namespace Whale.Tests.Media;

/// <summary>A tone for the sound of test films.</summary>
/// <param name="amplitude">Returns the amplitude at a time in seconds. It is at most 1.</param>
sealed class Tone(Func<float, float> amplitude)
{
    /// <summary>Frequency in hertz. It is that of the test tone in the standard for loudness.</summary>
    const float Frequency = 997;

    public Tone(float amplitude) : this(_ => amplitude) { }

    /// <summary>Returns the sample at a time in seconds.</summary>
    public float SampleAt(float time) => amplitude(time) * MathF.Sin(time * MathF.Tau * Frequency);

    /// <summary>Returns all samples of this many seconds.</summary>
    public float[] Render(int seconds)
    {
        var samples = new float[seconds * SoundClip.Rate];
        for (var i = 0; i < samples.Length; i++) samples[i] = SampleAt((float)i / SoundClip.Rate);
        return samples;
    }
}
