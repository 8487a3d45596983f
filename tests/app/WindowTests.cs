using System.Diagnostics;
using SkiaSharp;
using Whale.App;

namespace Whale.Tests.App;

/// <summary>Opens scenes in real windows and taps about in them, as a child would.</summary>
public class WindowTests
{
    const int AtOnce = 4;
    const int Taps = 20;
    const float Pause = 0.25f;
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    [Fact]
    public async Task Every_scene_plays_without_an_error_and_shows_something()
    {
        var faults = new List<string>();
        await Parallel.ForEachAsync(Scenes.All, new ParallelOptions { MaxDegreeOfParallelism = AtOnce }, async (scene, _) =>
        {
            var fault = await FaultOf(scene.Name, typeof(Scenes));
            if (fault == "") return;
            lock (faults) faults.Add($"{scene.Name}: {fault}");
        });
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData("Throws", "Tapped.")]
    [InlineData("Logs", "A picture is missing.")]
    [InlineData("Breaks", "Not laid out.")]
    [InlineData("Bare", "There is nothing to see.")]
    public async Task A_faulty_scene_is_found(string scene, string fault) => Assert.Contains(fault, await FaultOf(scene, typeof(FaultyScenes)));

    /// <summary>Plays a scene of a list with the command line of the program that has it. Empty when all is well.</summary>
    static async Task<string> FaultOf(string scene, Type list)
    {
        var folder = Directory.CreateTempSubdirectory("whale-");
        var picture = Path.Combine(folder.FullName, "picture.png");
        var random = new Random(1);
        var taps = Enumerable.Range(1, Taps).SelectMany(tap => new[]
            { "--tap", FormattableString.Invariant($"{random.Next(2400)},{random.Next(1080)}@{tap * Pause}") });
        var start = new ProcessStartInfo("dotnet", [list.Assembly.Location, "--scene", scene, "--shot", picture, .. taps])
        {
            RedirectStandardError = true,
            Environment = { ["LP_NUM_THREADS"] = "1" }, // Each draws on one core, since several run side by side.
        };
        using var app = Process.Start(start)!;
        using var patience = new CancellationTokenSource(Patience);
        using var end = patience.Token.Register(app.Kill);
        var errors = await app.StandardError.ReadToEndAsync();
        await app.WaitForExitAsync();
        var fault = app.ExitCode != 0 ? $"exit code {app.ExitCode}\n{errors}" : IsBare(picture) ? "There is nothing to see." : "";
        folder.Delete(recursive: true);
        return fault;
    }

    /// <summary>Whether next to nothing stands out from what lies beside it: one colour, or a background and no more.</summary>
    static bool IsBare(string picture)
    {
        using var bitmap = SKBitmap.Decode(picture);
        var pixels = bitmap.Pixels;
        var edges = 0;
        for (var i = 1; i < pixels.Length; i++)
            if (Difference(pixels[i], pixels[i - 1]) > 30) edges++;
        return edges < pixels.Length / 2000;
    }

    static int Difference(SKColor a, SKColor b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue);
}
