using System.Diagnostics;
using System.Text;

namespace Whale.Tests.App;

/// <summary>Base class for tests that run the app in a separate process with its own window.</summary>
public abstract class WindowFixture : IDisposable
{
    /// <summary>This program. It can show all scenes of the app, and also <see cref="FaultyScenes"/>.</summary>
    static readonly string Program = typeof(WindowFixture).Assembly.Location;

    /// <summary>The folder in which the app stores its data.</summary>
    protected readonly string folder = Directory.CreateTempSubdirectory("whale-").FullName;

    /// <summary>
    /// A display without other windows, because only the focused window plays sound. A new window would also take the focus away from the
    /// one in <see cref="Display"/>.
    /// </summary>
    readonly VirtualScreen screen = new();

    /// <summary>Value of DISPLAY for programs that should open their windows on the test's own display.</summary>
    protected string ScreenName => screen.Name;

    public void Dispose()
    {
        screen.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Runs this program's own <c>Main</c> in another process, because each process can have only one window.</summary>
    protected Task<(int ExitCode, string Errors)> Run(params string[] arguments) =>
        RunOn(ScreenName, arguments);

    protected async Task<(int ExitCode, string Errors)> RunOn(string? display, params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [Program, .. arguments])
        {
            RedirectStandardError = true,
            Environment =
            {
                ["LP_NUM_THREADS"] = "1", // Several processes run in parallel, so each renders on one core.
                ["XDG_DATA_HOME"] = folder,
                ["DISPLAY"] = display,
            },
        };
        using var app = Process.Start(start)!;
        using var patience = new CancellationTokenSource(Play.Patience);
        using var end = patience.Token.Register(app.Kill);

        // The process may run for a long time, as long as it keeps reporting something.
        var errors = new StringBuilder();
        var buffer = new char[1000];
        while (await app.StandardError.ReadAsync(buffer) is > 0 and var length)
        {
            errors.Append(buffer, 0, length);
            patience.CancelAfter(Play.Patience);
        }
        await app.WaitForExitAsync();
        return (app.ExitCode, errors.ToString());
    }

    /// <summary>Opens a scene in another process. What the scene prints can be read from its standard output.</summary>
    protected Process OpenScene(string name, params (string Variable, string Value)[] environment)
    {
        var start = new ProcessStartInfo("dotnet", [Program, "--scene", name])
        {
            RedirectStandardOutput = true,
            Environment = { ["XDG_DATA_HOME"] = folder, ["DISPLAY"] = ScreenName },
        };
        foreach (var (variable, value) in environment) start.Environment[variable] = value;
        return Process.Start(start)!;
    }

    /// <summary>Kills the app after a few minutes, so that a test that reads its output can't wait for ever.</summary>
    protected static IDisposable KillWhenLate(Process app) =>
        new Timer(_ => app.Kill(), state: null, dueTime: Play.Patience, period: Timeout.InfiniteTimeSpan);
}
