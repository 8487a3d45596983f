/*
 * Builds each instrument as a function from the time t in seconds to one sample, summing partials
 * or noise under an envelope. The outer call only captures hertz and held; samples are computed
 * when the returned Tone is called, and nothing is stored between calls. Harp, Bass, Flute and
 * Strings shape their sound with held, while the others fade at their own pace.
 */
using static Whale.Kit.Shapes;

namespace Whale.Kit;

/// <summary>The small orchestra that plays everything, so that all games sound like one world.</summary>
static class Instruments
{
    /// <summary>
    /// Body shortens the fundamental's 0.3 seconds to about 0.21 at 880 Hz; the upper partials keep
    /// fixed times.
    /// </summary>
    public static Tone Marimba(double hertz, double held) => t =>
        Ring(t, hertz, Body(hertz, 0.3)) + 0.25 * Ring(t, 4 * hertz, 0.06) + 0.06 * Ring(t, 9.9 * hertz, 0.015);

    public static Tone MusicBox(double hertz, double held) => t =>
        Ring(t, hertz, Body(hertz, 0.6)) + 0.3 * Ring(t, 2 * hertz, 0.3) + 0.12 * Ring(t, 5.4 * hertz, 0.06);

    public static Tone Harp(double hertz, double held) => t =>
        Held(t, held, 0.002, 0.35)
        * (Ring(t, hertz, Body(hertz, 0.7)) + 0.35 * Ring(t, 2 * hertz, 0.3) + 0.12 * Ring(t, 3 * hertz, 0.18));

    /// <summary>Written an octave higher than it sounds, as basses are.</summary>
    public static Tone Bass(double hertz, double held) => t =>
        Held(t, held, 0.012, 0.08) * Decay(t, 0.9)
        * (Sine(hertz / 2 * t) + 0.4 * Sine(hertz * t) + 0.1 * Sine(1.5 * hertz * t));

    public static Tone Flute(double hertz, double held) => t =>
    {
        // The vibrato shifts the phase by a swing that grows for half a second, up to about 0.2
        // turns at 440 Hz. The partials multiply these same turns, so they stay in tune.
        var turns = hertz * t + 0.0009 * hertz * Math.Min(t, 0.5) * Sine(5 * t);
        return Held(t, held, 0.05, 0.09)
            * (Sine(turns) + 0.22 * Sine(2 * turns) + 0.07 * Sine(3 * turns) + 0.03 * Breath(t, 2 * turns, 300));
    };

    /// <summary>Two rows of strings, a little apart.</summary>
    public static Tone Strings(double hertz, double held) => t =>
        Held(t, held, 0.25, 0.35) * (Bowed(0.9985 * hertz * t) + Bowed(1.0015 * hertz * t)) / 2;

    /// <summary>
    /// Neither hertz nor held changes the sound from here to Block.
    /// </summary>
    public static Tone Drum(double hertz, double held) => t => Decay(t, 0.11) * Sine(Slide(t, 130, 55, 0.08));
    public static Tone Shaker(double hertz, double held) => t => Swell(t, 0.07) * Breath(t, 3800 * t, 1500);
    public static Tone Brush(double hertz, double held) => t => Decay(t, 0.06) * Breath(t, 1700 * t, 1800);
    public static Tone Block(double hertz, double held) => t => Ring(t, 880, 0.03) + 0.4 * Ring(t, 1330, 0.02);

    /// <summary>High notes die away sooner.</summary>
    static double Body(double hertz, double seconds) => seconds * Math.Sqrt(440 / hertz);

    static double Bowed(double turns) => Sine(turns) + 0.4 * Sine(2 * turns) + 0.18 * Sine(3 * turns) + 0.06 * Sine(4 * turns);
}
