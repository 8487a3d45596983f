using System.Diagnostics;
using Whale.Kit;

namespace Whale.Benchmarks;

/// <summary>How long a start is silent: the first tune, with nothing made or read before.</summary>
static class Music
{
    public static Measurement FirstTune()
    {
        var watch = Stopwatch.StartNew();
        _ = Tunes.Home.Samples;
        return new("The first tune, ms", watch.Elapsed.TotalMilliseconds, 1000);
    }
}
