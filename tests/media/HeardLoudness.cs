using System.Runtime.InteropServices;

namespace Whale.Tests.Media;

/// <summary>Measures in LUFS how loud a sound is for a child who hears it from two speakers.</summary>
static class HeardLoudness
{
    /// <summary>
    /// Decibels that a second speaker adds to the loudness of a sound. <see cref="Loudness"/> measures what a single speaker plays.
    /// </summary>
    const double SecondSpeakerGain = 3;

    public static double Of(ReadOnlySpan<float> samples) => Loudness.Of(samples) + SecondSpeakerGain;

    /// <summary>Returns the loudness of the second half of a recording.</summary>
    public static double OfSecondHalf(string waveFile)
    {
        var samples = ReadSamples(waveFile);
        return Of(samples.AsSpan(samples.Length / 2));
    }

    /// <summary>Returns the samples of a recording, from -1 to 1.</summary>
    public static float[] ReadSamples(string waveFile)
    {
        const int headerLength = 44;
        const float maxSample = 32768;
        var data = File.ReadAllBytes(waveFile).AsSpan(headerLength);
        var integers = MemoryMarshal.Cast<byte, short>(data).ToArray();
        return Array.ConvertAll(integers, sample => sample / maxSample);
    }
}
