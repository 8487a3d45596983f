using System.Collections.Concurrent;
using System.Diagnostics;

namespace Whale.Tests;

/// <summary>Checks many scenes at the same time.</summary>
static class SceneProcesses
{
    /// <summary>Starts this program with an option once for each scene. Returns the scenes for which it has failed.</summary>
    public static IReadOnlyCollection<string> Run(string option, IEnumerable<string> scenes)
    {
        // Each scene gets its own process, because a process has a single window. Each process renders on one core only,
        // because the others are busy with other scenes.
        var failedScenes = new ConcurrentBag<string>();
        Parallel.ForEachAsync(scenes, async (scene, _) =>
        {
            var start = new ProcessStartInfo("dotnet", [typeof(SceneProcesses).Assembly.Location, option, scene])
            {
                Environment = { ["LP_NUM_THREADS"] = "1" },
            };
            using var process = Process.Start(start)!;
            await process.WaitForExitAsync(CancellationToken.None);
            if (process.ExitCode != 0) failedScenes.Add(scene);
        }).Wait();
        return failedScenes;
    }
}
