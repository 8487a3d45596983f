using System.Diagnostics;

namespace Whale.Benchmarks;

static class Timing
{
    /// <summary>An odd number, so that one of the durations is the median.</summary>
    const int Rounds = 301;

    /// <summary>
    /// Runs each action many times and returns the median durations in milliseconds. The actions take turns, so that a busy computer
    /// affects all of them equally.
    /// </summary>
    public static double[] Compare(params Action[] actions)
    {
        var times = actions.Select(_ => new List<double>()).ToArray();
        for (var round = 0; round < Rounds; round++)
        {
            for (var index = 0; index < actions.Length; index++)
            {
                var watch = Stopwatch.StartNew();
                actions[index]();
                times[index].Add(watch.Elapsed.TotalMilliseconds);
            }
        }
        return [.. times.Select(Median.Of)];
    }
}
