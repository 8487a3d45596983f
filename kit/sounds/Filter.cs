namespace Whale.Kit;

/// <summary>A biquad filter, which boosts or attenuates certain frequencies of a sound.</summary>
struct Filter(double b0, double b1, double b2, double a1, double a2)
{
    double delay1, delay2;

    /// <summary>Creates a low-pass filter with this cutoff frequency.</summary>
    /// <param name="peak">Resonance at the cutoff frequency, in decibels.</param>
    public static Filter LowPass(double hertz, double peak)
    {
        var (sine, cosine) = Math.SinCos(Math.Tau * hertz / SoundClip.Rate);
        var width = sine / Math.Sqrt(2) / Math.Pow(10, peak / 20);
        var fraction = (1 - cosine) / 2 / (1 + width);
        return new(fraction, 2 * fraction, fraction, -2 * cosine / (1 + width), (1 - width) / (1 + width));
    }

    public double Next(double sample)
    {
        var now = b0 * sample + delay1;
        delay1 = b1 * sample - a1 * now + delay2;
        delay2 = b2 * sample - a2 * now;
        return now;
    }
}
