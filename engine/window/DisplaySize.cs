using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;
using static Whale.Engine.X11;

namespace Whale.Engine;

/// <summary>Asks the operating system for the physical size of a display, because SDL doesn't report it.</summary>
static unsafe partial class DisplaySize
{
    /// <summary>Index that makes GetDeviceCaps return the width in millimetres.</summary>
    const int HorizontalSize = 4;

    /// <summary>Bit in <see cref="DisplayDevice.State"/> that means that the display is on.</summary>
    const int Active = 1;

    /// <summary>
    /// Returns the name of the display that shows the window, its size in pixels, and its width in millimetres or 0 if that is unknown.
    /// </summary>
    public static (string Name, Vector2 Pixels, int Width) Of(SDL_Window* window)
    {
        // Ruler stores measurements under the name of the display. On Linux, they belong to the name that the X server reports.
        if (FindOnX11(window) is { } found) return found;

        var display = SDL_GetDisplayForWindow(window);
        SDL_Rect bounds;
        SDL_GetDisplayBounds(display, &bounds);
        var name = SDL_GetDisplayName(display) ?? "";
        var pixels = new Vector2(bounds.w, bounds.h) * SDL_GetWindowPixelDensity(window);
        if (!OperatingSystem.IsWindows()) return (name, pixels, 0);

        var properties = SDL_GetDisplayProperties(display);
        var monitor = SDL_GetPointerProperty(properties, SDL_PROP_DISPLAY_WINDOWS_HMONITOR_POINTER, 0);
        return (name, pixels, WidthOnWindows(monitor));
    }

    static int WidthOnWindows(nint monitor)
    {
        var info = new MonitorInfo { Size = sizeof(MonitorInfo) };
        _ = GetMonitorInfo(monitor, ref info);
        // Windows would report the width of only one of them, perhaps the laptop's instead of the TV's.
        var isMirrored = CountDisplays(info.Device) > 1;
        if (isMirrored) return 0;

        var context = CreateDC(driver: null, info.Device, port: null, mode: 0);
        var width = GetDeviceCaps(context, HorizontalSize);
        _ = DeleteDC(context);
        return width;
    }

    /// <summary>Returns how many displays show the picture of a device such as "\\.\DISPLAY1".</summary>
    static int CountDisplays(char* device)
    {
        var count = 0;
        var display = new DisplayDevice { Size = sizeof(DisplayDevice) };
        for (var index = 0; EnumDisplayDevices(device, index, ref display, flags: 0); index++)
        {
            if ((display.State & Active) != 0) count++;
        }
        return count;
    }

    /// <summary>Returns null on other systems than Linux, and if the X server doesn't know the display.</summary>
    static (string Name, Vector2 Pixels, int Width)? FindOnX11(SDL_Window* window)
    {
        if (!OperatingSystem.IsLinux()) return null;
        var server = XOpenDisplay(0);
        if (server == 0) return null;

        // SDL sometimes keeps a display's old position and resolution, for example after a projector was connected. So look for the display
        // under the middle of the window.
        var middle = MiddleOf(window);
        (string Name, Vector2 Pixels, int Width)? found = null;
        var monitors = XRRGetMonitors(server, XDefaultRootWindow(server), areActive: true, out var count);
        foreach (var monitor in new ReadOnlySpan<Monitor>(monitors, count))
        {
            if (!monitor.Area.Contains(middle)) continue;
            // A mirrored picture is on several displays. The widest one counts, so that nothing is too large there.
            if (found is { } other && other.Width >= monitor.WidthInMillimetres) continue;
            var name = XGetAtomName(server, monitor.Name);
            found = (Marshal.PtrToStringUTF8(name)!, monitor.Area.Size, monitor.WidthInMillimetres);
            _ = XFree(name);
        }
        XRRFreeMonitors(monitors);
        _ = XCloseDisplay(server);
        return found;
    }

    static Vector2 MiddleOf(SDL_Window* window)
    {
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        return new Vector2(x, y) + new Vector2(width, height) / 2;
    }

    // ---- Structures and functions of the operating systems. The structures have only the fields that are used here. ----

    [StructLayout(LayoutKind.Explicit, Size = 56)]
    struct Monitor
    {
        [FieldOffset(0)] public nint Name;
        [FieldOffset(20)] public int X;
        [FieldOffset(24)] public int Y;
        [FieldOffset(28)] public int Width;
        [FieldOffset(32)] public int Height;
        [FieldOffset(36)] public int WidthInMillimetres;

        public readonly Rect Area => new(new(X, Y), new(X + Width, Y + Height));
    }

    [StructLayout(LayoutKind.Explicit, Size = 104)]
    struct MonitorInfo
    {
        [FieldOffset(0)] public int Size;
        [FieldOffset(40)] public fixed char Device[32];
    }

    [StructLayout(LayoutKind.Explicit, Size = 840)]
    struct DisplayDevice
    {
        [FieldOffset(0)] public int Size;
        [FieldOffset(324)] public int State;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XGetAtomName(nint server, nint atom);

    [LibraryImport("libX11.so.6")]
    private static partial int XFree(nint data);

    [LibraryImport("libXrandr.so.2")]
    private static partial Monitor* XRRGetMonitors(nint server, nint window, [MarshalAs(UnmanagedType.Bool)] bool areActive, out int count);

    [LibraryImport("libXrandr.so.2")]
    private static partial void XRRFreeMonitors(Monitor* monitors);

    [LibraryImport("user32.dll", EntryPoint = "EnumDisplayDevicesW")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool EnumDisplayDevices(char* device, int index, ref DisplayDevice display, int flags);

    [LibraryImport("user32.dll", EntryPoint = "GetMonitorInfoW")]
    private static partial int GetMonitorInfo(nint monitor, ref MonitorInfo info);

    [LibraryImport("gdi32.dll", EntryPoint = "CreateDCW")]
    private static partial nint CreateDC(char* driver, char* device, char* port, nint mode);

    [LibraryImport("gdi32.dll")]
    private static partial int GetDeviceCaps(nint context, int index);

    [LibraryImport("gdi32.dll")]
    private static partial int DeleteDC(nint context);
}
