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

    /// <summary>Adds a monitor that shows a part of the display, such as a projector beside a laptop.</summary>
    public void AddMonitor(int x, int y, int width, int height, int widthInMillimetres)
    {
        var monitor = new Monitor
        {
            Name = XInternAtom(Connection, "Projector", onlyIfExists: false),
            X = x,
            Y = y,
            Width = width,
            Height = height,
            WidthInMillimetres = widthInMillimetres,
        };
        XRRSetMonitor(Connection, XDefaultRootWindow(Connection), monitor);
        _ = XSync(Connection, discardsEvents: false);
    }

    public void Dispose()
    {
        server.Kill();
        server.Dispose();
    }

    [StructLayout(LayoutKind.Explicit, Size = 56)]
    struct Monitor
    {
        [FieldOffset(0)] public nint Name;
        [FieldOffset(20)] public int X;
        [FieldOffset(24)] public int Y;
        [FieldOffset(28)] public int Width;
        [FieldOffset(32)] public int Height;
        [FieldOffset(36)] public int WidthInMillimetres;
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string name);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, [MarshalAs(UnmanagedType.Bool)] bool onlyIfExists);

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, [MarshalAs(UnmanagedType.Bool)] bool discardsEvents);

    [LibraryImport("libXrandr.so.2")]
    private static partial void XRRSetMonitor(nint display, nint window, in Monitor monitor);
}
