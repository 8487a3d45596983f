using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>
/// Finds the presses of the left mouse button that Raylib misses, as it only sees how the button stands when it looks. The system
/// counts them all.
/// </summary>
sealed unsafe partial class Presses : IDisposable
{
    /// <summary>Of the X server: an event of an extension, a button that went down, and all mice as one.</summary>
    const int GenericEvent = 35, RawButtonPress = 15, AllMasterDevices = 1;

    readonly nint display;
    readonly int leftButton;
    readonly UnseenPresses unseen = new();

    uint counted;

    public Presses()
    {
        if (OperatingSystem.IsMacOS()) counted = CGEventSourceCounterForEventType(0, 1);
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libXi.so.6", out _)) return;
        display = XOpenDisplay(0);
        if (display == 0) return;
        var order = stackalloc byte[32];
        leftButton = new Span<byte>(order, XGetPointerMapping(display, order, 32)).IndexOf((byte)1) + 1;
        var (major, minor) = (2, 2);
        XIQueryVersion(display, ref major, ref minor);
        var events = 1 << RawButtonPress;
        var mask = new EventMask { Device = AllMasterDevices, Length = sizeof(int), Events = &events };
        XISelectEvents(display, XDefaultRootWindow(display), ref mask, 1);
        XFlush(display);
    }

    /// <summary>How many were over before Raylib looked. To be asked after each of its looks.</summary>
    /// <param name="isSeen">Whether it saw one this time.</param>
    public int Missed(bool isSeen) => unseen.Count(Count(), isSeen);

    /// <summary>How many there were since the last time.</summary>
    int Count()
    {
        if (OperatingSystem.IsWindows()) return GetAsyncKeyState(GetSystemMetrics(23) == 0 ? 1 : 2) & 1; // 23: buttons are swapped
        if (!OperatingSystem.IsMacOS()) return display == 0 ? 0 : CountEvents();
        var before = counted;
        counted = CGEventSourceCounterForEventType(0, 1);
        return (int)(counted - before);
    }

    int CountEvents()
    {
        var count = 0;
        while (XPending(display) > 0)
        {
            XNextEvent(display, out var happened);
            if (happened.Type != GenericEvent || !XGetEventData(display, ref happened)) continue;
            if (happened.Kind == RawButtonPress && happened.Data->Button == leftButton) count++;
            XFreeEventData(display, ref happened);
        }
        return count;
    }

    public void Dispose()
    {
        if (display != 0) XCloseDisplay(display);
    }

    struct EventMask
    {
        public int Device;
        public int Length;
        public int* Events;
    }

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    struct Event
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(36)] public int Kind;
        [FieldOffset(48)] public RawEvent* Data;
    }

    [StructLayout(LayoutKind.Explicit)]
    struct RawEvent
    {
        [FieldOffset(56)] public int Button;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetPointerMapping(nint display, byte* order, int length);

    [LibraryImport("libX11.so.6")]
    private static partial int XFlush(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XPending(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XNextEvent(nint display, out Event happened);

    [LibraryImport("libX11.so.6")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool XGetEventData(nint display, ref Event happened);

    [LibraryImport("libX11.so.6")]
    private static partial void XFreeEventData(nint display, ref Event happened);

    [LibraryImport("libXi.so.6")]
    private static partial int XIQueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport("libXi.so.6")]
    private static partial int XISelectEvents(nint display, nint window, ref EventMask masks, int count);

    [LibraryImport("user32.dll")]
    private static partial short GetAsyncKeyState(int key);

    [LibraryImport("user32.dll")]
    private static partial int GetSystemMetrics(int index);

    [LibraryImport("/System/Library/Frameworks/CoreGraphics.framework/CoreGraphics")]
    private static partial uint CGEventSourceCounterForEventType(int source, uint kind);
}
