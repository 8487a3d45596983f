using static Whale.Kit.Waveforms;

namespace Whale.Kit;

/// <summary>
/// Synthesises the sounds of objects that are struck, rubbed, broken or blown. Each method returns one sample. <c>t</c> is the time in
/// seconds since the sound began.
/// </summary>
static class ObjectTones
{
    public static double Wood(double t, double hertz) =>
        Ring(t, hertz, 0.035) + 0.5 * Ring(t, 2.57 * hertz, 0.018) + 0.25 * Ring(t, 4.6 * hertz, 0.008);

    public static double Glass(double t, double hertz) =>
        Ring(t, hertz, 0.16) + 0.45 * Ring(t, 2.32 * hertz, 0.08) + 0.25 * Ring(t, 2.9 * hertz, 0.03);

    public static double Metal(double t, double hertz) =>
        Ring(t, hertz, 0.4) + 0.7 * Ring(t, 1.52 * hertz, 0.3) + 0.6 * Ring(t, 2.75 * hertz, 0.2) + 0.3 * Ring(t, 4.08 * hertz, 0.1);

    /// <summary>Returns one sample of the thud of a heavy or hollow object. The pitch of the thud falls while it fades out.</summary>
    public static double Thud(double t, double high, double low, double seconds) =>
        t < 0 ? 0 : Decay(t, seconds) * Sine(SlidePhase(t, high, low, seconds));

    /// <summary>Returns one sample of a short burst of noise, which sounds like grit, splinters or a slap.</summary>
    /// <param name="hertz">Centre frequency of the noise.</param>
    /// <param name="decaySeconds">Time constant of the decay. The burst is audible for several times as long.</param>
    public static double NoiseBurst(double t, double hertz, double decaySeconds) =>
        t < 0 || t > AudibleDecays * decaySeconds ? 0 : Decay(t, decaySeconds) * BandNoise(t, phase: hertz * t, width: 1.5 * hertz);

    public static double Bubble(double t, double hertz) =>
        t is < 0 or > 0.2 ? 0 : Decay(t, 0.025) * Sine(SlidePhase(t, hertz, 2.2 * hertz, 0.07));

    public static double Crunch(double t) => Swell(t, 0.09) * (BandNoise(t, 900 * t, 700) + 0.6 * RichSine(SlidePhase(t, 420, 240, 0.09)));

    /// <summary>Returns one sample of a motor's sound. Each piston stroke is a thud, and the thuds vary in loudness.</summary>
    /// <param name="phase">Number of piston strokes since the sound began, with the fraction of the current one.</param>
    public static double Motor(double phase, double strokesPerSecond)
    {
        var stroke = Math.Floor(phase);
        var t = (phase - stroke) / strokesPerSecond;
        // With the stroke in place of the time, this gives one random value for each stroke.
        var loudness = 1 + 0.25 * SmoothNoise(stroke, valuesPerSecond: 1, seed: 5);
        return loudness * (Thud(t, 190, 95, 0.014) + 0.35 * NoiseBurst(t, 800, 0.006));
    }

    public static double RichSine(double phase) => Sine(phase) + 0.2 * Sine(2 * phase) + 0.06 * Sine(3 * phase);

    /// <summary>Returns one sample of a referee's whistle. The pea in the whistle makes its pitch tremble 28 times per second.</summary>
    public static double PeaWhistle(double t) => RichSine(1568 * t + 0.5 * Sine(28 * t)) + 0.1 * BandNoise(t, 2600 * t, 1500);
}
