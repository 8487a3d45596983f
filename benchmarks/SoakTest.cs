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
    public const string Option = "--soak-test";

    const int GameCount = 20;
    const int TapsPerGame = 10;
    const float SecondsBetweenTaps = 0.3f;
    const float SecondsAtHome = 2;
    const double LimitInMegabytes = 400;

    public static Measurement Measure()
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
        var megabytes = double.Parse(output, CultureInfo.InvariantCulture);
        return new($"Memory after {GameCount} games, MB", megabytes, LimitInMegabytes);
    }

    /// <summary>
    /// Opens the app with an additional scene that contains this component. The component then plays the games, and prints how many
    /// megabytes of memory the app uses after them.
    /// </summary>
    public static int PlayGames()
    {
        var scene = new ListedScene(nameof(SoakTest), Title: "", Emoji: "", ListedScene.NotOnMainScreen, Game: "", CreateScene);
        return CommandLine.Run(["--scene", nameof(SoakTest), "--seed", "1"], [.. Scenes.All, scene]);

        static BenchmarkScene CreateScene() => new(root => root.AddChild("Child").Add<SoakTest>());
    }

    protected override void OnStart()
    {
        Node.KeepForever();
        Run(PlayAll());
    }

    IEnumerator<Wait> PlayAll()
    {
        var mainScene = Scenes.All[0].Name;
        var games = Games.OnMainScreen.ToList();
        for (var i = 0; i < GameCount; i++)
        {
            // Chooses games from all categories.
            var game = games[i * games.Count / GameCount];
            World.Load(game.Name);
            yield return Wait.RealSeconds(SecondsBetweenTaps);
            for (var tap = 0; tap < TapsPerGame; tap++)
            {
                // An earlier tap may have led back to the main screen.
                if (World.SceneName != mainScene) Games.Tap(World, Random);
                yield return Wait.RealSeconds(SecondsBetweenTaps);
            }
            World.Load(mainScene);
            yield return Wait.RealSeconds(SecondsAtHome);
        }

        const int bytesPerMegabyte = 1 << 20;
        Console.WriteLine(Environment.WorkingSet / bytesPerMegabyte);
        World.Exit();
    }
}
