using System.Diagnostics;
using System.Text;

namespace Whale.Tests.App;

/// <summary>Base class for tests that run the app in a separate process with its own window.</summary>
public abstract class WindowFixture : IDisposable
{
    protected readonly string folder = Directory.CreateTempSubdirectory("whale-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Runs this program's own <c>Main</c> in another process, because each process can have only one window.</summary>
    protected Task<(int ExitCode, string Errors)> Run(params string[] arguments) => RunOn(Environment.GetEnvironmentVariable("DISPLAY"), arguments);

    protected async Task<(int ExitCode, string Errors)> RunOn(string? display, params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(WindowFixture).Assembly.Location, .. arguments])
        {
            RedirectStandardError = true,
            Environment =
            {
                ["LP_NUM_THREADS"] = "1", // Several processes run in parallel, so each renders on one core.
                ["XDG_DATA_HOME"] = folder,
                ["DISPLAY"] = display,
            },
        };
        using var program = Process.Start(start)!;
        using var patience = new CancellationTokenSource(Play.Patience);
        using var end = patience.Token.Register(program.Kill);
        var errors = new StringBuilder();
        var piece = new char[1000];
        while (await program.StandardError.ReadAsync(piece) is > 0 and var length)
        {
            errors.Append(piece, 0, length);
            patience.CancelAfter(Play.Patience);
        }
        await program.WaitForExitAsync();
        return (program.ExitCode, errors.ToString());
    }
}
