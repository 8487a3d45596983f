using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Whale.Benchmarks;

/// <summary>
/// Starts the app in a separate process. Measures the time until the first frame, and then the memory and CPU time while the app is idle.
/// </summary>
static partial class Start
{
    const int Starts = 5;

    /// <summary>Seconds to wait until the app has started up, and seconds over which its CPU time is then measured.</summary>
    const int Settling = 5, Idle = 3;

    public static IEnumerable<Measurement> OfTheApp()
    {
        var starts = Enumerable.Range(0, Starts).Select(_ => Open()).ToArray();
        yield return new("Time until the first picture, s", Median.Of([.. starts.Select(start => start.FirstPicture)]), 1.2);
        yield return new("Memory after the start, MB", Median.Of([.. starts.Select(start => start.Memory)]), 275);
        yield return new("CPU use while the app is idle, %", Median.Of([.. starts.Select(start => start.Processor)]), 80);
    }

    static (double FirstPicture, double Memory, double Processor) Open()
    {
        var folder = Directory.CreateTempSubdirectory("whale-");
        var program = Path.GetFullPath("../../../../app/bin/Release/net10.0/App.dll", AppContext.BaseDirectory);
        using var app = Process.Start(new ProcessStartInfo("dotnet", [program]) { Environment = { ["XDG_DATA_HOME"] = folder.FullName } })!;
        try
        {
            var log = Path.Combine(folder.FullName, "whale", "log");
            Match match;
            while (!(match = FirstPicture().Match(File.Exists(log) ? File.ReadAllText(log) : "")).Success)
            {
                if (app.HasExited) throw new InvalidOperationException("The app exited before it showed a picture. Run ./play to see why.");
                Thread.Sleep(50);
            }
            Thread.Sleep(TimeSpan.FromSeconds(Settling));
            app.Refresh();
            var before = app.TotalProcessorTime;
            Thread.Sleep(TimeSpan.FromSeconds(Idle));
            app.Refresh();
            return (double.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture), app.WorkingSet64 / 1048576.0, (app.TotalProcessorTime - before).TotalSeconds / Idle * 100);
        }
        finally
        {
            app.Kill();
            app.WaitForExit();
            folder.Delete(recursive: true);
        }
    }

    [GeneratedRegex("first picture came after ([0-9.]+) s")]
    private static partial Regex FirstPicture();
}
