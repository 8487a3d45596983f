namespace Whale.Kit;

/// <summary>Waveforms and envelopes for synthesising sounds. They avoid shrill frequencies.</summary>
static class Waveforms
{
    /// <summary>Highest frequency of a sound's partials, in hertz. Higher ones would sound shrill.</summary>
    const double Highest = 5000;

    /// <summary>
    /// Highest frequency of a voice's partials, in hertz. It is lower than <see cref="Highest"/>, because a voice has many partials.
    /// </summary>
    const double HighestOfVoice = Highest / 1.5;

    /// <summary>After this many time constants, a decaying sound is inaudible, and needn't be computed any longer.</summary>
    public const int AudibleDecays = 7;

    /// <summary>Synthesised noise repeats after this many seconds.</summary>
    public const float NoiseSeconds = 4;

    /// <summary>
    /// One cycle of a sine wave in 4096 steps. The first two values are repeated at the end, for the interpolation: rounding can turn a
    /// tiny negative phase into a whole cycle.
    /// </summary>
    static readonly double[] SineTable = [.. Enumerable.Range(0, 4098).Select(i => Math.Sin(Math.Tau * i / 4096))];

    /// <summary>Returns the value of a sine wave. The phase is given in cycles.</summary>
    public static double Sine(double phase)
    {
        var position = (phase - Math.Floor(phase)) * 4096;
        var before = (int)position;
        return SineTable[before] + (position - before) * (SineTable[before + 1] - SineTable[before]);
    }

    /// <summary>Returns the value of an exponentially decaying envelope. <paramref name="seconds"/> is the time constant.</summary>
    public static double Decay(double time, double seconds) => time < 0 ? 0 : Math.Exp(-time / seconds);

    /// <summary>Returns the value of an envelope that rises and falls smoothly within <paramref name="seconds"/>.</summary>
    public static double Swell(double time, double seconds)
    {
        if (time < 0 || time > seconds) return 0;
        var cosine = Sine(time / seconds + 0.25); // from 1 to -1 and back
        return 0.5 - 0.5 * cosine;
    }

    /// <summary>
    /// Returns the value of an envelope that rises, stays level, and begins to fade out after <paramref name="seconds"/>.
    /// </summary>
    public static double Envelope(double time, double seconds, double rise, double fall) =>
        Math.Clamp(time / rise, 0, 1) * (time < seconds ? 1 : Decay(time - seconds, fall));

    /// <summary>Returns the value of a sine wave that fades out, as in the sound of a bell.</summary>
    public static double Ring(double time, double hertz, double seconds) =>
        hertz > Highest || time > AudibleDecays * seconds ? 0 : Decay(time, seconds) * Sine(hertz * time);

    /// <summary>Returns the phase, in cycles, of a tone that glides from one frequency to another and stays there.</summary>
    public static double SlidePhase(double time, double from, double to, double seconds)
    {
        // The phase is the integral of the frequency. The frequency is from * e^(bend * time) at first, and then stays the same.
        var bend = Math.Log(to / from) / seconds;
        var sliding = Math.Min(time, seconds);
        var cyclesWhileSliding = from * (Math.Exp(bend * sliding) - 1) / bend;
        var cyclesAfterwards = to * (time - sliding);
        return cyclesWhileSliding + cyclesAfterwards;
    }

    /// <summary>
    /// Returns the phase, in cycles, of a tone that glides from <paramref name="low"/> to <paramref name="high"/> and back in
    /// <paramref name="seconds"/>.
    /// </summary>
    public static double ArchPhase(double time, double low, double high, double seconds)
    {
        // The phase is the integral of the frequency, which is low + (high - low) * Swell(time, seconds). Swell is a cosine wave, so its
        // integral contains a sine wave.
        var integralOfSwell = time / 2 - seconds / (4 * Math.PI) * Sine(time / seconds);
        return low * time + (high - low) * integralOfSwell;
    }

    /// <summary>Returns a voice that sings a vowel.</summary>
    /// <param name="phase">Phase of the voice, in cycles.</param>
    /// <param name="hertz">Approximate frequency of the voice.</param>
    /// <param name="first">Frequency of the first formant. The two formants determine the vowel.</param>
    /// <param name="second">Frequency of the second formant.</param>
    public static double Vowel(double phase, double hertz, double first, double second)
    {
        var sum = 0.0;
        for (var partial = 1; partial * hertz < HighestOfVoice; partial++)
        {
            var strength = 0.1 + Resonance(partial * hertz, first, 250) + 0.5 * Resonance(partial * hertz, second, 350);
            var phaseOffset = 0.17 * partial * partial; // keeps the partials from all peaking at the same moment
            sum += strength * Sine(partial * phase + phaseOffset);
        }
        return sum;
    }

    static double Resonance(double hertz, double middle, double width)
    {
        var away = (hertz - middle) / width;
        return 1 / (1 + away * away);
    }

    /// <summary>Returns noise in a band of frequencies, like moving air or water.</summary>
    /// <param name="phase">Phase of the band's centre frequency, in cycles: <c>hertz * time</c> if the frequency is constant.</param>
    /// <param name="width">Bandwidth in hertz.</param>
    public static double BandNoise(double time, double phase, double width)
    {
        // A wave whose strength changes at random becomes noise around its frequency. One wave alone would still sound like a steady tone,
        // because its phase stays the same. With a second wave, a quarter of a cycle ahead, the phase of the sum also changes at random.
        return Sine(phase) * SmoothNoise(time, width, seed: 1) + Sine(phase + 0.25) * SmoothNoise(time, width, seed: 2);
    }

    /// <summary>
    /// Returns smooth noise from -1 to 1. The noise repeats after <see cref="NoiseSeconds"/>, so that sounds of this length loop
    /// seamlessly.
    /// </summary>
    /// <param name="valuesPerSecond">Number of random values per second. The noise changes smoothly from one value to the next.</param>
    /// <param name="seed">Selects the random numbers. The same seed gives the same noise, see <see cref="Chance"/>.</param>
    public static double SmoothNoise(double time, double valuesPerSecond, uint seed)
    {
        if (time < 0) return 0;
        var position = time * valuesPerSecond;
        var step = (uint)position;
        var t = position - step;
        var steps = (uint)(NoiseSeconds * valuesPerSecond);
        return double.Lerp(Chance(step % steps, seed), Chance((step + 1) % steps, seed), t * t * (3 - 2 * t));
    }

    /// <summary>Adds up many short sounds that start at random moments.</summary>
    /// <param name="seconds">All sounds start within this many seconds.</param>
    /// <param name="shortSound">
    /// Returns one sample of a short sound. The arguments are the seconds since this sound began, and a random number from -1 to 1 that can
    /// vary the sound.
    /// </param>
    public static double Scatter(double time, int count, double seconds, Func<double, double, double> shortSound)
    {
        const double maxSoundSeconds = 0.3;
        var sum = 0.0;
        // Sound number i starts at a random moment from i * seconds / count to (i + 1) * seconds / count. Solved for i, this gives the
        // first sound that may not have ended yet, and the last one that may have begun.
        var first = Math.Max(0, (time - maxSoundSeconds) * count / seconds - 1);
        var last = Math.Min(count - 1, time * count / seconds);
        for (var i = (uint)first; i <= last; i++)
        {
            var start = seconds * (i + 0.5 + 0.5 * Chance(i, seed: 3)) / count;
            var variation = Chance(i, seed: 4);
            sum += shortSound(time - start, variation);
        }
        return sum;
    }

    /// <summary>Returns a pseudo-random number from -1 to 1. It is always the same for the same arguments.</summary>
    /// <param name="seed">
    /// Selects a sequence of numbers. Use an odd and an even seed for different sequences: seed 3 gives the same one as seed 1, shifted by
    /// a step.
    /// </param>
    static double Chance(uint step, uint seed)
    {
        var mixed = (step * 2 + seed) * 2654435769u;
        mixed = (mixed ^ mixed >> 15) * 2246822519u;
        return (mixed ^ mixed >> 13) / (double)uint.MaxValue * 2 - 1;
    }
}
