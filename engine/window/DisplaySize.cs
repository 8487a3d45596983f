using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Whale.Engine;

/// <summary>Asks the operating system for the physical size of a display, because SDL doesn't report it.</summary>
static unsafe partial class DisplaySize
{
    /// <summary>Index that makes GetDeviceCaps return the width in millimetres.</summary>
    const int HorizontalSize = 4;

    /// <summary>Returns the display's name, and its width in millimetres or 0 if that is unknown.</summary>
    public static (string Name, int Width) Of(SDL_DisplayID display)
    {
        var found = (SDL_GetDisplayName(display) ?? "", 0);
        if (OperatingSystem.IsWindows()) found.Item2 = OnWindows(SDL_GetPointerProperty(SDL_GetDisplayProperties(display), SDL_PROP_DISPLAY_WINDOWS_HMONITOR_POINTER, 0));
        if (!OperatingSystem.IsLinux() || XOpenDisplay(0) is not (not 0 and var server)) return found;

        SDL_Rect bounds;
        SDL_GetDisplayBounds(display, &bounds);
        var monitors = XRRGetMonitors(server, XDefaultRootWindow(server), true, out var count);
        foreach (var monitor in new ReadOnlySpan<Monitor>(monitors, count))
        {
            if ((monitor.X, monitor.Y) != (bounds.x, bounds.y)) continue;
            var name = XGetAtomName(server, monitor.Name);
            found = (Marshal.PtrToStringUTF8(name)!, monitor.Millimetres);
            _ = XFree(name);
        }
        XRRFreeMonitors(monitors);
        _ = XCloseDisplay(server);
        return found;
    }

    static int OnWindows(nint monitor)
    {
        var about = new MonitorInfo { Size = sizeof(MonitorInfo) };
        _ = GetMonitorInfo(monitor, ref about);
        var context = CreateDC(null, about.Device, null, 0);
        var width = GetDeviceCaps(context, HorizontalSize);
        _ = DeleteDC(context);
        return width;
    }

    [StructLayout(LayoutKind.Explicit, Size = 56)]
    struct Monitor
    {
        [FieldOffset(0)] public nint Name;
        [FieldOffset(20)] public int X;
        [FieldOffset(24)] public int Y;
        [FieldOffset(36)] public int Millimetres;
    }

    [StructLayout(LayoutKind.Explicit, Size = 104)]
    struct MonitorInfo
    {
        [FieldOffset(0)] public int Size;
        [FieldOffset(40)] public fixed char Device[32];
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint server);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint server);

    [LibraryImport("libX11.so.6")]
    private static partial nint XGetAtomName(nint server, nint atom);

    [LibraryImport("libX11.so.6")]
    private static partial int XFree(nint data);

    [LibraryImport("libXrandr.so.2")]
    private static partial Monitor* XRRGetMonitors(nint server, nint window, [MarshalAs(UnmanagedType.Bool)] bool areActive, out int count);

    [LibraryImport("libXrandr.so.2")]
    private static partial void XRRFreeMonitors(Monitor* monitors);

    [LibraryImport("user32.dll", EntryPoint = "GetMonitorInfoW")]
    private static partial int GetMonitorInfo(nint monitor, ref MonitorInfo about);

    [LibraryImport("gdi32.dll", EntryPoint = "CreateDCW")]
    private static partial nint CreateDC(char* driver, char* device, char* port, nint mode);

    [LibraryImport("gdi32.dll")]
    private static partial int GetDeviceCaps(nint context, int index);

    [LibraryImport("gdi32.dll")]
    private static partial int DeleteDC(nint context);
}
