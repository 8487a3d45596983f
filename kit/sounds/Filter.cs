namespace Whale.Kit;

/// <summary>A biquad filter, which boosts or attenuates certain frequencies of a sound.</summary>
struct Filter(double b0, double b1, double b2, double a1, double a2)
{
    double delay1, delay2;

    /// <summary>Creates a low-pass filter with this cutoff frequency.</summary>
    /// <param name="peak">Resonance at the cutoff frequency, in decibels.</param>
    public static Filter LowPass(double hertz, double peak)
    {
        // The usual formula for a low-pass biquad. All coefficients are divided by a0.
        var (sine, cosine) = Math.SinCos(Math.Tau * hertz / SoundClip.Rate);
        // This is sine / (2 * Q). At a peak of 0 decibels, Q is 1 / sqrt(2), so that 2 * Q is sqrt(2).
        var alpha = sine / Math.Sqrt(2) / Math.Pow(10, peak / 20);
        var a0 = 1 + alpha;
        var b0 = (1 - cosine) / 2 / a0;
        return new(b0, b1: 2 * b0, b2: b0, a1: -2 * cosine / a0, a2: (1 - alpha) / a0);
    }

    /// <summary>Returns the filtered value of the next sample.</summary>
    public double Next(double sample)
    {
        var filtered = b0 * sample + delay1;
        delay1 = b1 * sample - a1 * filtered + delay2;
        delay2 = b2 * sample - a2 * filtered;
        return filtered;
    }
}
