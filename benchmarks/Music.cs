using System.Diagnostics;
using Whale.Kit;

namespace Whale.Benchmarks;

/// <summary>Measures how long the app is silent after its start, until the first tune is ready.</summary>
static class Music
{
    public static Measurement Measure()
    {
        var watch = Stopwatch.StartNew();
        _ = Tunes.Home.Samples;
        return new("Time until the first tune is ready, ms", watch.Elapsed.TotalMilliseconds, Limit: 1000);
    }
}
