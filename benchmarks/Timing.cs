namespace Whale.Benchmarks;

static class Timing
{
    const int Rounds = 301;

    /// <summary>
    /// Milliseconds of processor time, on all cores. Unlike a clock, it doesn't tell what else the computer does.
    /// </summary>
    public static double Of(Action work)
    {
        var before = Environment.CpuUsage.TotalTime;
        work();
        return (Environment.CpuUsage.TotalTime - before).TotalMilliseconds;
    }

    /// <summary>What a frame takes, for each of some ways to do it: the median of many, done in turns.</summary>
    public static double[] Compare(params Action[] frames)
    {
        var times = frames.Select(_ => new List<double>()).ToArray();
        for (var round = 0; round < Rounds; round++)
        {
            for (var way = 0; way < frames.Length; way++) times[way].Add(Of(frames[way]));
        }
        return [.. times.Select(Median.Of)];
    }
}
