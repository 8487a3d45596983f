namespace Whale.Kit;

/// <summary>The shapes that tones are put together from. Nothing in them is sharp enough to hurt.</summary>
static class Waveforms
{
    /// <summary>What lies above is shrill and is left out.</summary>
    const double Highest = 5000;

    /// <summary>A loop with noise in it lasts so long.</summary>
    public const float NoiseSeconds = 4;

    static readonly double[] Turn = [.. Enumerable.Range(0, 4097).Select(i => Math.Sin(Math.Tau * i / 4096))];

    /// <summary>A pure tone, by the turns it has made since its start.</summary>
    public static double Sine(double turns)
    {
        var position = (turns - Math.Floor(turns)) * 4096;
        var before = (int)position;
        return Turn[before] + (position - before) * (Turn[before + 1] - Turn[before]);
    }

    /// <summary>Dies away: after so many seconds a third is left.</summary>
    public static double Decay(double time, double seconds) => time < 0 ? 0 : Math.Exp(-time / seconds);

    /// <summary>Comes and goes within so many seconds.</summary>
    public static double Swell(double time, double seconds) =>
        time < 0 || time > seconds ? 0 : 0.5 - 0.5 * Sine(time / seconds + 0.25);

    /// <summary>Rises, is held for so many seconds from its start, and dies away.</summary>
    public static double Held(double time, double seconds, double rise, double fall) =>
        Math.Clamp(time / rise, 0, 1) * (time < seconds ? 1 : Decay(time - seconds, fall));

    /// <summary>One partial of something struck.</summary>
    public static double Ring(double time, double hertz, double seconds) =>
        hertz > Highest || time > 7 * seconds ? 0 : Decay(time, seconds) * Sine(hertz * time);

    /// <summary>The turns made by a pitch that slides from one to another and stays there.</summary>
    public static double Slide(double time, double from, double to, double seconds)
    {
        var bend = Math.Log(to / from) / seconds;
        var sliding = Math.Min(time, seconds);
        return from * (Math.Exp(bend * sliding) - 1) / bend + to * (time - sliding);
    }

    /// <summary>The turns made by a pitch that rises and comes back within so many seconds.</summary>
    public static double Arch(double time, double low, double high, double seconds) =>
        low * time + (high - low) * (time / 2 - seconds / (4 * Math.PI) * Sine(time / seconds));

    /// <summary>A throat: many partials of a pitch, strongest around the two that make the vowel.</summary>
    public static double Vowel(double turns, double hertz, double first, double second)
    {
        var sum = 0.0;
        for (var partial = 1; partial * hertz < Highest / 1.5; partial++)
        {
            var strength = 0.1 + Near(partial * hertz, first, 250) + 0.5 * Near(partial * hertz, second, 350);
            sum += strength * Sine(partial * turns + 0.17 * partial * partial);
        }
        return sum;
    }

    static double Near(double hertz, double middle, double width)
    {
        var away = (hertz - middle) / width;
        return 1 / (1 + away * away);
    }

    /// <summary>Air and water: noise around a pitch (given in turns, so that it can slide), as wide as so many hertz.</summary>
    public static double Breath(double time, double turns, double width) =>
        Sine(turns) * Drift(time, width, 1) + Sine(turns + 0.25) * Drift(time, width, 2);

    /// <summary>A smooth way through so many chance numbers a second. It comes back to its start, so that noise can go round.</summary>
    public static double Drift(double time, double width, uint row)
    {
        if (time < 0) return 0;
        var position = time * width;
        var step = (uint)position;
        var t = position - step;
        var steps = (uint)(NoiseSeconds * width);
        return double.Lerp(Chance(step % steps, row), Chance((step + 1) % steps, row), t * t * (3 - 2 * t));
    }

    /// <summary>Many small sounds within so many seconds, each at a chance moment and with a number from -1 to 1 of its own.</summary>
    public static double Scatter(double time, int count, double seconds, Func<double, double, double> small)
    {
        const double longest = 0.3;
        var sum = 0.0;
        var (first, last) = (Math.Max(0, (time - longest) * count / seconds - 1), Math.Min(count - 1, time * count / seconds));
        for (var i = (uint)first; i <= last; i++)
            sum += small(time - seconds * (i + 0.5 + 0.5 * Chance(i, 3)) / count, Chance(i, 4));
        return sum;
    }

    /// <summary>Always the same number from -1 to 1 for the same place.</summary>
    static double Chance(uint step, uint row)
    {
        var mixed = (step * 2 + row) * 2654435769u;
        mixed = (mixed ^ mixed >> 15) * 2246822519u;
        return (mixed ^ mixed >> 13) / (double)uint.MaxValue * 2 - 1;
    }
}
