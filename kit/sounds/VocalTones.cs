using static Whale.Kit.Waveforms;

namespace Whale.Kit;

/// <summary>
/// Synthesises short calls of animals and people. Each method returns one sample. <c>t</c> is the time in seconds since the call began.
/// </summary>
static class VocalTones
{
    public static double Chirp(double t, double hertz) => Swell(t, 0.09) * Sine(SlidePhase(t, hertz, 1.4 * hertz, 0.09));

    public static double Quack(double t) => t is < 0 or > 0.3 ? 0 : Envelope(t, 0.1, 0.015, 0.03)
        * (0.75 + 0.25 * Sine(60 * t)) * Vowel(SlidePhase(t, 255, 215, 0.15), 235, 1150, 2300);

    public static double Cluck(double t) => t is < 0 or > 0.2 ? 0 : Swell(t, 0.1) * Vowel(SlidePhase(t, 470, 330, 0.09), 400, 850, 1700);

    /// <summary>Returns one sample of the voice of a cheering person.</summary>
    /// <param name="late">Seconds until the voice starts.</param>
    public static double Cheer(double t, double hertz, double late) => t < late ? 0 : Swell(t - late, 1.9)
        * Vowel(ArchPhase(t - late, hertz, 1.35 * hertz, 1.9) + 0.1 * Sine(5 * t), hertz, 750, 1250);
}
