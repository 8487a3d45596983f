namespace Whale.Kit;

/// <summary>The reverb applied to all sounds. It also removes frequencies that are too low to hear, and attenuates high ones.</summary>
/// <param name="reverbVolume">Volume of the echoes, relative to the sound itself.</param>
sealed class Reverb(float reverbVolume)
{
    const float EchoStrength = 0.72f;

    /// <summary>Echoes after 25 to 35 milliseconds. No length is a multiple of another one, so the echoes rarely coincide.</summary>
    readonly Delay[] delays = [new(1116, EchoStrength), new(1277, EchoStrength), new(1422, EchoStrength), new(1557, EchoStrength)];

    readonly float[] diffusedSamples = new float[341];
    int index;

    // States of the filters.
    float lowFrequencies;
    float lowPass;
    float secondLowPass;

    public float Process(float sample)
    {
        // A high-pass filter: follows the slow part of the signal, and removes this part.
        lowFrequencies += 0.005f * (sample - lowFrequencies);
        sample -= lowFrequencies;

        var echoes = 0f;
        foreach (var delay in delays) echoes += delay.Process(sample);
        echoes = Diffuse(echoes / delays.Length);
        var mixed = sample + reverbVolume * echoes;

        // Two low-pass filters, one after the other.
        lowPass += 0.55f * (mixed - lowPass);
        secondLowPass += 0.55f * (lowPass - secondLowPass);
        return secondLowPass;
    }

    /// <summary>Diffuses the echoes with an all-pass filter, so that no single echo stands out.</summary>
    float Diffuse(float sample)
    {
        const float gain = 0.5f; // With the same gain in both formulas, the filter changes no frequency's volume.
        var delayed = diffusedSamples[index];
        var stored = sample + gain * delayed;
        diffusedSamples[index] = stored;
        index++;
        if (index == diffusedSamples.Length) index = 0;
        return delayed - gain * stored;
    }

    /// <summary>Repeats a sound after some time, again and again. Each echo is quieter and duller than the one before.</summary>
    /// <param name="length">Number of samples until the first echo.</param>
    sealed class Delay(int length, float strength)
    {
        readonly float[] samples = new float[length];
        int index;
        float lowPass;

        public float Process(float sample)
        {
            var delayed = samples[index];
            lowPass += 0.6f * (delayed - lowPass);
            samples[index] = sample + strength * lowPass;
            index++;
            if (index == samples.Length) index = 0;
            return delayed;
        }
    }
}
