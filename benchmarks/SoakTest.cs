using System.Diagnostics;
using System.Globalization;
using Whale.App;
using Whale.Frame;

namespace Whale.Benchmarks;

/// <summary>
/// Measures the memory of the app after many games. Plays them one after another, as a child would, and returns to the main screen after
/// each.
/// </summary>
sealed class SoakTest : Component
{
    /// <summary>Command-line option that runs only this test. The benchmarks use it to start the test in a separate process.</summary>
    public const string Option = "--visits";

    const int Count = 20, Taps = 10;
    const float BetweenTaps = 0.3f, AtHome = 2;

    public static Measurement Memory()
    {
        var folder = Directory.CreateTempSubdirectory("whale-");
        using var child = Process.Start(new ProcessStartInfo("dotnet", [typeof(SoakTest).Assembly.Location, Option])
        {
            Environment = { ["XDG_DATA_HOME"] = folder.FullName },
            RedirectStandardOutput = true,
        })!;
        var output = child.StandardOutput.ReadToEnd();
        child.WaitForExit();
        folder.Delete(recursive: true);
        return new($"Memory after {Count} games, MB", double.Parse(output, CultureInfo.InvariantCulture), 400);
    }

    /// <summary>Runs this test, which prints how many megabytes of memory the app uses after many games.</summary>
    public static int Play() => CommandLine.Run(["--scene", nameof(SoakTest), "--seed", "1"],
        [.. Scenes.All, new ListedScene(nameof(SoakTest), "", "", "-", "", () => new BenchmarkScene(root => root.AddChild("Child").Add<SoakTest>()))]);

    protected override void OnStart()
    {
        Node.KeepForever();
        Run(PlayAll());
    }

    IEnumerator<Wait> PlayAll()
    {
        var (home, games) = (Scenes.All[0].Name, Scenes.All.Where(scene => scene.Category != "-").ToList());
        for (var visit = 0; visit < Count; visit++)
        {
            World.Load(games[visit * games.Count / Count].Name);
            yield return Wait.RealSeconds(BetweenTaps);
            for (var tap = 0; tap < Taps; tap++)
            {
                if (World.SceneName != home) Games.Tap(World, Random);
                yield return Wait.RealSeconds(BetweenTaps);
            }
            World.Load(home);
            yield return Wait.RealSeconds(AtHome);
        }
        Console.WriteLine(Environment.WorkingSet >> 20);
        World.Exit();
    }
}
