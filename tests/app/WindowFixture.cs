using System.Diagnostics;
using System.Text;

namespace Whale.Tests.App;

/// <summary>Base class for tests that run the app in a separate process with its own window.</summary>
public abstract class WindowFixture : IDisposable
{
    /// <summary>
    /// Path of this test assembly, which is also a program. If it is started with the app's command-line options, it opens the app. The app
    /// then also has the <see cref="FaultyScenes"/>.
    /// </summary>
    protected static readonly string ProgramPath = typeof(WindowFixture).Assembly.Location;

    /// <summary>The folder in which the app stores its data.</summary>
    protected readonly string folder = Directory.CreateTempSubdirectory("whale-").FullName;

    /// <summary>
    /// A display for this test alone, because only the focused window plays sound, and a new window takes the focus away from all others.
    /// </summary>
    readonly VirtualDisplay display = new();

    /// <summary>Value of the environment variable DISPLAY for programs that should open their windows on this display.</summary>
    protected string DisplayName => display.Name;

    public void Dispose()
    {
        display.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Plays these scenes in another process, and returns what the <see cref="Tour"/> reports. If the arguments contain no option, the
    /// program takes them for the scenes of a tour.
    /// </summary>
    protected Task<(int ExitCode, string Errors)> RunTour(params string[] scenes) => Run(scenes);

    /// <summary>Runs this program's own <c>Main</c> in another process, because each process can have only one window.</summary>
    protected Task<(int ExitCode, string Errors)> Run(params string[] arguments) =>
        RunOn(DisplayName, arguments);

    protected async Task<(int ExitCode, string Errors)> RunOn(string? displayName, params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [ProgramPath, .. arguments])
        {
            RedirectStandardError = true,
            Environment =
            {
                ["LP_NUM_THREADS"] = "1", // Several processes run in parallel, so each renders on one core.
                ["XDG_DATA_HOME"] = folder,
                ["DISPLAY"] = displayName,
            },
        };
        using var app = Process.Start(start)!;
        // Kills the app if it reports nothing for a few minutes.
        using var patience = new CancellationTokenSource(Play.Patience);
        using var killAfterTimeout = patience.Token.Register(app.Kill);

        var errors = new StringBuilder();
        var buffer = new char[1000];
        while (true)
        {
            var length = await app.StandardError.ReadAsync(buffer);
            var hasEnded = length == 0;
            if (hasEnded) break;
            errors.Append(buffer, 0, length);
            patience.CancelAfter(Play.Patience); // begins the wait again, because a long tour reports one scene after another
        }
        await app.WaitForExitAsync();
        return (app.ExitCode, errors.ToString());
    }

    /// <summary>Opens a scene in another process. What the scene prints can be read from its standard output.</summary>
    protected Process OpenScene(string name, params (string Variable, string Value)[] environment)
    {
        var start = new ProcessStartInfo("dotnet", [ProgramPath, "--scene", name])
        {
            RedirectStandardOutput = true,
            Environment = { ["XDG_DATA_HOME"] = folder, ["DISPLAY"] = DisplayName },
        };
        foreach (var (variable, value) in environment) start.Environment[variable] = value;
        return Process.Start(start)!;
    }

    /// <summary>Kills the app after a few minutes, so that a test that reads its output can't wait for ever.</summary>
    protected internal static IDisposable KillWhenLate(Process app) =>
        new Timer(_ => app.Kill(), state: null, dueTime: Play.Patience, period: Timeout.InfiniteTimeSpan);
}
