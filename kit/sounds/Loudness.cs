namespace Whale.Kit;

/// <summary>Measures the perceived loudness of a sound according to ITU-R BS.1770. Silent parts don't count.</summary>
public static class Loudness
{
    const int Moment = 4;
    const double Silence = 1e-7;

    /// <summary>Returns the loudness in LUFS (decibels relative to full scale).</summary>
    public static double Of(ReadOnlySpan<float> samples)
    {
        // Loudness is measured in overlapping windows of 0.4 seconds. A short sound is padded with silence to fill at least one window.
        var tenths = Tenths(samples);
        var moments = Enumerable.Range(0, tenths.Length - Moment + 1).Select(i => tenths.AsSpan(i, Moment).ToArray().Average()).Where(energy => energy > Silence).ToList();
        if (moments.Count == 0) return double.NegativeInfinity;
        var average = moments.Average();
        return -0.691 + 10 * Math.Log10(moments.Where(energy => energy > average / 10).Average());
    }

    /// <summary>Returns the K-weighted energy of each tenth of a second.</summary>
    static double[] Tenths(ReadOnlySpan<float> samples)
    {
        const int length = SoundClip.Rate / 10;
        var tenths = new double[samples.Length / length + 1 + 2 * (Moment - 1)];
        var shelf = new Filter(1.5308412300503478, -2.6509799951547297, 1.1690790799215869, -1.6636551132560204, 0.7125954280732254);
        var highPass = new Filter(1, -2, 1, -1.9891696736297957, 0.9891990357870394);
        for (var i = 0; i < samples.Length; i++)
        {
            var heard = highPass.Next(shelf.Next(samples[i]));
            tenths[Moment - 1 + i / length] += heard * heard / length;
        }
        return tenths;
    }
}
