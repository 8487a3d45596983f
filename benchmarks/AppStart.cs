using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Whale.Benchmarks;

/// <summary>
/// Starts the app in a separate process. Measures the time until the first frame, and then the memory and CPU time while the app is idle.
/// </summary>
static partial class AppStart
{
    const int StartCount = 5;

    /// <summary>Seconds to wait until the app has started up.</summary>
    const int SettlingSeconds = 5;

    /// <summary>Seconds over which the CPU time of the idle app is measured.</summary>
    const int IdleSeconds = 3;

    public static IEnumerable<Measurement> Measure()
    {
        var starts = Enumerable.Range(0, StartCount).Select(_ => Open()).ToArray();
        yield return new("Time until the first picture, s", Median.Of([.. starts.Select(start => start.FirstPictureSeconds)]), Limit: 1.2);
        yield return new("Memory after the start, MB", Median.Of([.. starts.Select(start => start.Megabytes)]), Limit: 275);
        // 100 % is one processor core. Even an idle app draws its animated main screen, here without a graphics card.
        yield return new("CPU use while the app is idle, %", Median.Of([.. starts.Select(start => start.CpuPercent)]), Limit: 80);
    }

    static (double FirstPictureSeconds, double Megabytes, double CpuPercent) Open()
    {
        var folder = Directory.CreateTempSubdirectory("whale-");
        // Relative to the folder of this program, benchmarks/bin/Release/net10.0.
        var program = Path.GetFullPath("../../../../app/bin/Release/net10.0/App.dll", AppContext.BaseDirectory);
        using var app = Process.Start(new ProcessStartInfo("dotnet", [program])
        {
            Environment = { ["XDG_DATA_HOME"] = folder.FullName },
        })!;
        try
        {
            var log = Path.Combine(folder.FullName, "whale", "log");
            var firstPictureSeconds = WaitForFirstPicture(app, log);
            Thread.Sleep(TimeSpan.FromSeconds(SettlingSeconds));

            app.Refresh();
            var processorTimeBefore = app.TotalProcessorTime;
            Thread.Sleep(TimeSpan.FromSeconds(IdleSeconds));
            app.Refresh();
            var usedTime = app.TotalProcessorTime - processorTimeBefore;
            var cpuPercent = usedTime.TotalSeconds / IdleSeconds * 100;
            const double bytesPerMegabyte = 1 << 20;
            var megabytes = app.WorkingSet64 / bytesPerMegabyte;
            return (firstPictureSeconds, megabytes, cpuPercent);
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
