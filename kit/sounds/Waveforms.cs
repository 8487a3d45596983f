namespace Whale.Kit;

/// <summary>Waves and envelopes from which tones are built. None of them is sharp enough to hurt.</summary>
static class Waveforms
{
    /// <summary>Highest frequency in hertz. Anything above it would be shrill, and is left out.</summary>
    const double Highest = 5000;

    /// <summary>Length of a loop that contains noise, in seconds.</summary>
    public const float NoiseSeconds = 4;

    static readonly double[] SineTable = [.. Enumerable.Range(0, 4097).Select(i => Math.Sin(Math.Tau * i / 4096))];

    /// <summary>Returns a sine wave. Its phase is given in full turns.</summary>
    public static double Sine(double phase)
    {
        var position = (phase - Math.Floor(phase)) * 4096;
        var before = (int)position;
        return SineTable[before] + (position - before) * (SineTable[before + 1] - SineTable[before]);
    }

    /// <summary>Returns a volume that fades out. After this many seconds, about a third is left.</summary>
    public static double Decay(double time, double seconds) => time < 0 ? 0 : Math.Exp(-time / seconds);

    /// <summary>Returns a volume that rises and falls within this many seconds.</summary>
    public static double Swell(double time, double seconds) =>
        time < 0 || time > seconds ? 0 : 0.5 - 0.5 * Sine(time / seconds + 0.25);

    /// <summary>Returns a volume that rises, stays until this many seconds after the start, and fades out.</summary>
    public static double Held(double time, double seconds, double rise, double fall) =>
        Math.Clamp(time / rise, 0, 1) * (time < seconds ? 1 : Decay(time - seconds, fall));

    /// <summary>Returns one partial of a struck object, which fades out.</summary>
    public static double Ring(double time, double hertz, double seconds) =>
        hertz > Highest || time > 7 * seconds ? 0 : Decay(time, seconds) * Sine(hertz * time);

    /// <summary>Returns the phase, in turns, of a pitch that slides to another one and stays there.</summary>
    public static double Slide(double time, double from, double to, double seconds)
    {
        var bend = Math.Log(to / from) / seconds;
        var sliding = Math.Min(time, seconds);
        return from * (Math.Exp(bend * sliding) - 1) / bend + to * (time - sliding);
    }

    /// <summary>Returns the phase, in turns, of a pitch that rises and comes back within this many seconds.</summary>
    public static double Arch(double time, double low, double high, double seconds) =>
        low * time + (high - low) * (time / 2 - seconds / (4 * Math.PI) * Sine(time / seconds));

    /// <summary>
    /// Returns the sound of a throat: many partials of a pitch, which are strongest around the two frequencies that form the vowel.
    /// </summary>
    public static double Vowel(double phase, double hertz, double first, double second)
    {
        var sum = 0.0;
        for (var partial = 1; partial * hertz < Highest / 1.5; partial++)
        {
            var strength = 0.1 + Near(partial * hertz, first, 250) + 0.5 * Near(partial * hertz, second, 350);
            sum += strength * Sine(partial * phase + 0.17 * partial * partial);
        }
        return sum;
    }

    static double Near(double hertz, double middle, double width)
    {
        var away = (hertz - middle) / width;
        return 1 / (1 + away * away);
    }

    /// <summary>
    /// Returns the noise of air or water around a pitch, with a bandwidth in hertz. The pitch is given by its phase in turns, so that it
    /// can slide.
    /// </summary>
    public static double Breath(double time, double phase, double width) =>
        Sine(phase) * Drift(time, width, 1) + Sine(phase + 0.25) * Drift(time, width, 2);

    /// <summary>
    /// Returns a smooth curve through random values, this many per second. It ends where it starts, so that noise can loop.
    /// </summary>
    public static double Drift(double time, double width, uint row)
    {
        if (time < 0) return 0;
        var position = time * width;
        var step = (uint)position;
        var t = position - step;
        var steps = (uint)(NoiseSeconds * width);
        return double.Lerp(Chance(step % steps, row), Chance((step + 1) % steps, row), t * t * (3 - 2 * t));
    }

    /// <summary>Adds up many short sounds, at random moments within this many seconds. Each gets a random number from -1 to 1.</summary>
    public static double Scatter(double time, int count, double seconds, Func<double, double, double> small)
    {
        const double longest = 0.3;
        var sum = 0.0;
        var (first, last) = (Math.Max(0, (time - longest) * count / seconds - 1), Math.Min(count - 1, time * count / seconds));
        for (var i = (uint)first; i <= last; i++)
            sum += small(time - seconds * (i + 0.5 + 0.5 * Chance(i, 3)) / count, Chance(i, 4));
        return sum;
    }

    /// <summary>Returns a number from -1 to 1 that looks random, but is always the same for the same arguments.</summary>
    static double Chance(uint step, uint row)
    {
        var mixed = (step * 2 + row) * 2654435769u;
        mixed = (mixed ^ mixed >> 15) * 2246822519u;
        return (mixed ^ mixed >> 13) / (double)uint.MaxValue * 2 - 1;
    }
}
