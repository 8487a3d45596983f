using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Whale.Benchmarks;

/// <summary>
/// Starts the app in a separate process. Measures the time until the first frame, and then the memory and CPU time while the app is idle.
/// </summary>
static partial class Start
{
    const int StartCount = 5;

    /// <summary>Seconds to wait until the app has started up.</summary>
    const int SettlingSeconds = 5;

    /// <summary>Seconds over which the CPU time of the idle app is measured.</summary>
    const int IdleSeconds = 3;

    public static IEnumerable<Measurement> OfTheApp()
    {
        var starts = Enumerable.Range(0, StartCount).Select(_ => Open()).ToArray();
        yield return new("Time until the first picture, s", Median.Of([.. starts.Select(start => start.FirstPicture)]), 1.2);
        yield return new("Memory after the start, MB", Median.Of([.. starts.Select(start => start.Memory)]), 275);
        yield return new("CPU use while the app is idle, %", Median.Of([.. starts.Select(start => start.Processor)]), 80);
    }

    static (double FirstPicture, double Memory, double Processor) Open()
    {
        var folder = Directory.CreateTempSubdirectory("whale-");
        var program = Path.GetFullPath("../../../../app/bin/Release/net10.0/App.dll", AppContext.BaseDirectory);
        using var app = Process.Start(new ProcessStartInfo("dotnet", [program])
        {
            Environment = { ["XDG_DATA_HOME"] = folder.FullName },
        })!;
        try
        {
            var log = Path.Combine(folder.FullName, "whale", "log");
            var firstPicture = WaitForFirstPicture(app, log);
            Thread.Sleep(TimeSpan.FromSeconds(SettlingSeconds));

            app.Refresh();
            var processorTimeBefore = app.TotalProcessorTime;
            Thread.Sleep(TimeSpan.FromSeconds(IdleSeconds));
            app.Refresh();
            var usedTime = app.TotalProcessorTime - processorTimeBefore;
            var megabytes = app.WorkingSet64 / 1048576.0;
            return (firstPicture, megabytes, usedTime.TotalSeconds / IdleSeconds * 100);
        }
        finally
        {
            app.Kill();
            app.WaitForExit();
            folder.Delete(recursive: true);
        }
    }

    /// <summary>Returns the seconds from the start of the app until its first picture, which the app writes to its log.</summary>
    static double WaitForFirstPicture(Process app, string log)
    {
        while (true)
        {
            var text = File.Exists(log) ? File.ReadAllText(log) : "";
            if (FirstPicture().Match(text) is { Success: true } match) return double.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture);
            if (app.HasExited) throw new InvalidOperationException("The app exited before it showed a picture. Run ./play to see why.");
            Thread.Sleep(50);
        }
    }

    [GeneratedRegex("first picture came after ([0-9.]+) s")]
    private static partial Regex FirstPicture();
}
