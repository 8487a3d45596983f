namespace Whale.Tests.Kit;

/// <summary>Measures how shrill, how smooth and how high a sound is.</summary>
static class SoundAnalysis
{
    /// <summary>A single filter would leave too much of the removed frequencies, so there are several in a row.</summary>
    const int FilterCount = 4;

    /// <summary>Returns the loudness of everything above 6 kHz, compared with the whole sound, in decibels.</summary>
    public static double Shrillness(float[] samples)
    {
        var highPart = samples;
        for (var i = 0; i < FilterCount; i++) highPart = RemoveBelow(6000, highPart);
        return Loudness.Of(highPart) - Loudness.Of(samples);
    }

    /// <summary>Counts the oscillations in the first 59 milliseconds of a sound, which shows how high its first note is.</summary>
    public static int CountFirstOscillations(float[] samples)
    {
        var lowPart = samples[..2600]; // 59 ms
        for (var i = 0; i < FilterCount; i++) lowPart = RemoveAbove(500, lowPart);

        var neighbours = lowPart.Zip(lowPart.Skip(1));
        return neighbours.Count(pair => pair.First < 0 && pair.Second >= 0);
    }

    /// <summary>Returns the largest difference between two neighbouring samples.</summary>
    public static float LargestStep(float[] samples)
    {
        var largestStep = 0f;
        for (var i = 1; i < samples.Length; i++)
        {
            var step = MathF.Abs(samples[i] - samples[i - 1]);
            largestStep = MathF.Max(largestStep, step);
        }
        return largestStep;
    }

    /// <summary>A high-pass filter of the first order.</summary>
    static float[] RemoveBelow(float hertz, float[] samples)
    {
        var lowPart = RemoveAbove(hertz, samples);
        var filtered = new float[samples.Length];
        for (var i = 0; i < samples.Length; i++) filtered[i] = samples[i] - lowPart[i];
        return filtered;
    }

    /// <summary>A low-pass filter of the first order.</summary>
    static float[] RemoveAbove(float hertz, float[] samples)
    {
        var fraction = 1 - MathF.Exp(-MathF.Tau * hertz / SoundClip.Rate);
        var filtered = new float[samples.Length];
        var level = 0f;
        for (var i = 0; i < samples.Length; i++)
        {
            level += fraction * (samples[i] - level);
            filtered[i] = level;
        }
        return filtered;
    }
}
