using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Whale.Tests;

/// <summary>A virtual display that nobody sees. It ends with this process, even if the process is killed.</summary>
sealed partial class VirtualScreen : IDisposable
{
    readonly Process server;

    public VirtualScreen()
    {
        server = Process.Start(new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-terminate", "-screen", "0", "1600x720x24"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        Name = ":" + server.StandardOutput.ReadLine();
        Connection = XOpenDisplay(Name);
    }

    /// <summary>Value of DISPLAY for programs that are to open their windows here.</summary>
    public string Name { get; }

    /// <summary>The display stays open for as long as it has a connection.</summary>
    public nint Connection { get; }

    public void Dispose()
    {
        server.Kill();
        server.Dispose();
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string name);
}
