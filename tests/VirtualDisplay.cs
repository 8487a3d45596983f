using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;

namespace Whale.Tests;

/// <summary>A virtual display (Xvfb). It exits with this process, even if this process is killed.</summary>
sealed unsafe partial class VirtualDisplay : IDisposable
{
    const int Width = 1600;
    const int Height = 720;

    readonly Process server;

    public VirtualDisplay()
    {
        // Xvfb writes the number of its display to the standard output (1), and exits after its last client.
        string[] arguments = ["-displayfd", "1", "-terminate", "-screen", "0", $"{Width}x{Height}x24"];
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

    /// <summary>Sets how many pictures per second the display reports. Call this only once for each rate.</summary>
    public void SetRefreshRate(int rate)
    {
        var resources = XRRGetScreenResources(Connection, XDefaultRootWindow(Connection));
        var output = *resources->Outputs;
        var mode = CreateMode(rate);
        XRRAddOutputMode(Connection, output, mode);
        const nint currentTime = 0;
        const ushort unrotated = 1;
        _ = XRRSetCrtcConfig(Connection, resources, *resources->Controllers, currentTime, x: 0, y: 0, mode, unrotated, &output, outputCount: 1);
        _ = XSync(Connection, discardsEvents: false);
        XRRFreeScreenResources(resources);
    }

    nint CreateMode(int refreshRate)
    {
        var name = Encoding.UTF8.GetBytes($"{refreshRate} Hz");
        fixed (byte* nameStart = name)
        {
            var mode = new Mode
            {
                Width = Width,
                Height = Height,
                PixelsPerSecond = Width * Height * refreshRate,
                TotalWidth = Width,
                TotalHeight = Height,
                Name = nameStart,
                NameLength = name.Length,
            };
            return XRRCreateMode(Connection, XDefaultRootWindow(Connection), mode);
        }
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

    [StructLayout(LayoutKind.Explicit, Size = 80)]
    struct Mode
    {
        [FieldOffset(8)] public int Width;
        [FieldOffset(12)] public int Height;
        [FieldOffset(16)] public long PixelsPerSecond;
        [FieldOffset(32)] public int TotalWidth;
        [FieldOffset(48)] public int TotalHeight;
        [FieldOffset(56)] public byte* Name;
        [FieldOffset(64)] public int NameLength;
    }

    [StructLayout(LayoutKind.Explicit)]
    struct ScreenResources
    {
        [FieldOffset(24)] public nint* Controllers;
        [FieldOffset(40)] public nint* Outputs;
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

    [LibraryImport("libXrandr.so.2")]
    private static partial ScreenResources* XRRGetScreenResources(nint display, nint window);

    [LibraryImport("libXrandr.so.2")]
    private static partial void XRRFreeScreenResources(ScreenResources* resources);

    [LibraryImport("libXrandr.so.2")]
    private static partial nint XRRCreateMode(nint display, nint window, in Mode mode);

    [LibraryImport("libXrandr.so.2")]
    private static partial void XRRAddOutputMode(nint display, nint output, nint mode);

    [LibraryImport("libXrandr.so.2")]
    private static partial int XRRSetCrtcConfig(nint display, ScreenResources* resources, nint controller, nint time, int x, int y, nint mode,
        ushort rotation, nint* outputs, int outputCount);
}
