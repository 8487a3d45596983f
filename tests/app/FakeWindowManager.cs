using System.Runtime.InteropServices;

namespace Whale.Tests.App;

/// <summary>
/// A virtual display with a stand-in for the desktop's window manager: when a program asks for a window to come to the front, the window
/// gets the focus.
/// </summary>
sealed partial class FakeWindowManager : IDisposable
{
    const int ClientMessage = 33;

    readonly VirtualDisplay display = new();

    public FakeWindowManager()
    {
        const nint requestsOfPrograms = 0x80000; // SubstructureNotifyMask
        _ = XSelectInput(display.Connection, XDefaultRootWindow(display.Connection), requestsOfPrograms);
    }

    /// <summary>Value of the environment variable DISPLAY for programs that should open their windows here.</summary>
    public string DisplayName => display.Name;

    /// <summary>Takes the focus away from all windows, as if the player minimised them. Forgets all earlier requests.</summary>
    public void TakeFocusAway()
    {
        const nint noWindow = 0;
        SetFocus(noWindow);
        _ = XSync(display.Connection, discardsEvents: true);
    }

    public void HandleRequests()
    {
        var toFront = XInternAtom(display.Connection, "_NET_ACTIVE_WINDOW", onlyIfExists: false);
        while (XCheckTypedEvent(display.Connection, ClientMessage, out var request))
        {
            if (request.MessageType == toFront) SetFocus(request.Window);
        }
    }

    void SetFocus(nint window)
    {
        const int revertToNone = 0;
        const nint now = 0;
        _ = XSetInputFocus(display.Connection, window, revertToNone, now);
    }

    public void Dispose() => display.Dispose();

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    struct Event
    {
        [FieldOffset(32)] public nint Window;
        [FieldOffset(40)] public nint MessageType;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XSelectInput(nint display, nint window, nint events);

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, [MarshalAs(UnmanagedType.Bool)] bool discardsEvents);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, [MarshalAs(UnmanagedType.Bool)] bool onlyIfExists);

    [LibraryImport("libX11.so.6")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool XCheckTypedEvent(nint display, int type, out Event found);

    /// <param name="revertTo">Where the focus goes when the window closes.</param>
    [LibraryImport("libX11.so.6")]
    private static partial int XSetInputFocus(nint display, nint window, int revertTo, nint time);
}
