using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Whale.Tests;

/// <summary>A virtual display (Xvfb). It exits with this process, even if this process is killed.</summary>
sealed partial class VirtualDisplay : IDisposable
{
    readonly Process server;

    public VirtualDisplay()
    {
        // Xvfb writes the number of its display to the standard output (1), and exits after its last client.
        string[] arguments = ["-displayfd", "1", "-terminate", "-screen", "0", "1600x720x24"];
        server = Process.Start(new ProcessStartInfo("Xvfb", arguments)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        Name = ":" + server.StandardOutput.ReadLine();
        Connection = XOpenDisplay(Name);
    }

    /// <summary>Value of DISPLAY for programs that should open their windows here.</summary>
    public string Name { get; }

    /// <summary>Keeps the display running, because Xvfb exits when its last client disconnects.</summary>
    public nint Connection { get; }

    public void Dispose()
    {
        server.Kill();
        server.Dispose();
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string name);
}
