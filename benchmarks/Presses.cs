using System.Diagnostics;

namespace Whale.Benchmarks;

/// <summary>Measures how much longer frames take after a press, because the window then looks for flashes.</summary>
static class Presses
{
    const int Rounds = 20;

    /// <summary>Number of frames that are measured before each press, and again after it.</summary>
    const int MeasuredFrames = 50;

    /// <summary>After this many frames without a press, the window no longer looks for flashes.</summary>
    const int SettlingFrames = 60;

    public static Measurement Measure(Window window)
    {
        var world = BenchmarkScene.Open(_ => { });
        var timesBefore = new List<double>();
        var timesAfter = new List<double>();
        for (var round = 0; round < Rounds; round++)
        {
            for (var frame = 0; frame < SettlingFrames; frame++) window.RunFrame(world);
            timesBefore.Add(MeasureFrames());
            world.Input.PressMouse();
            world.Input.ReleaseMouse();
            timesAfter.Add(MeasureFrames());
        }
        var additionalTime = Median.Of(timesAfter) - Median.Of(timesBefore);
        return new("Frames after a press, additional ms per frame", additionalTime, Limit: 1);

        double MeasureFrames()
        {
            var stopwatch = Stopwatch.StartNew();
            for (var frame = 0; frame < MeasuredFrames; frame++) window.RunFrame(world);
            return stopwatch.Elapsed.TotalMilliseconds / MeasuredFrames;
        }
    }
}
