using System.Diagnostics;

namespace Whale.Benchmarks;

static class Timing
{
    const int Rounds = 301;

    /// <summary>Milliseconds that a frame takes, for each of some ways to do it: the median of many, done in turns.</summary>
    public static double[] Compare(params Action[] frames)
    {
        var times = frames.Select(_ => new List<double>()).ToArray();
        for (var round = 0; round < Rounds; round++)
        {
            for (var way = 0; way < frames.Length; way++)
            {
                var watch = Stopwatch.StartNew();
                frames[way]();
                times[way].Add(watch.Elapsed.TotalMilliseconds);
            }
        }
        return [.. times.Select(Median.Of)];
    }
}
