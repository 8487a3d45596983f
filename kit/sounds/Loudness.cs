namespace Whale.Kit;

/// <summary>Measures the perceived loudness of a sound according to ITU-R BS.1770. Silent parts don't count.</summary>
public static class Loudness
{
    /// <summary>Length of the overlapping windows in which loudness is measured, in tenths of a second.</summary>
    const int WindowLength = 4;

    /// <summary>Energy up to which a window counts as silent.</summary>
    const double MaxSilentEnergy = 1e-7;

    /// <summary>Returns the loudness in LUFS (decibels relative to full scale).</summary>
    public static double Of(ReadOnlySpan<float> samples)
    {
        var energyOfTenths = EnergyOfTenths(samples);
        var windowCount = energyOfTenths.Length - WindowLength + 1;
        var energyOfWindows = Enumerable.Range(0, windowCount).Select(start => energyOfTenths.Skip(start).Take(WindowLength).Average());
        var audibleWindows = energyOfWindows.Where(energy => energy > MaxSilentEnergy).ToList();
        if (audibleWindows.Count == 0) return double.NegativeInfinity;

        var average = audibleWindows.Average();
        var loudWindows = audibleWindows.Where(energy => energy > average / 10); // at most 10 decibels below the average
        return -0.691 + 10 * Math.Log10(loudWindows.Average());
    }

    /// <summary>
    /// Returns the K-weighted energy of each tenth of a second. The sound is padded with silence at both ends, so that even a short one
    /// fills a window.
    /// </summary>
    static double[] EnergyOfTenths(ReadOnlySpan<float> samples)
    {
        const int samplesPerTenth = SoundClip.Rate / 10;
        const int padding = WindowLength - 1;
        var tenthCount = samples.Length / samplesPerTenth + 1; // The last tenth may be incomplete.
        var tenths = new double[padding + tenthCount + padding];
        // The two filters of the K-weighting, for 44,100 samples per second.
        var shelf = new Filter(1.5308412300503478, -2.6509799951547297, 1.1690790799215869, -1.6636551132560204, 0.7125954280732254);
        var highPass = new Filter(1, -2, 1, -1.9891696736297957, 0.9891990357870394);
        for (var i = 0; i < samples.Length; i++)
        {
            var weighted = highPass.Next(shelf.Next(samples[i]));
            tenths[padding + i / samplesPerTenth] += weighted * weighted / samplesPerTenth;
        }
        return tenths;
    }
}
