using System.Runtime.InteropServices;
using static Whale.Engine.X11;

namespace Whale.Engine;

/// <summary>
/// Brings a window of another process to the front. Desktops allow this to a program that the user has just started, but often not to the
/// process that has the window.
/// </summary>
public static partial class OtherWindow
{
    /// <summary>
    /// Asks the desktop to bring a window to the front, even if it is minimised. Returns whether the window has the focus already. The
    /// desktop needs a moment, so call this again until it returns true.
    /// </summary>
    /// <param name="id">The window's <see cref="Window.Id"/>.</param>
    public static bool TryFocus(nint id) => OperatingSystem.IsWindows() ? TryFocusOnWindows(id) : TryFocusOnX11(id);

    static bool TryFocusOnWindows(nint id)
    {
        // While an app closes, its window is hidden. Windows would give it the focus all the same.
        if (!IsWindowVisible(id)) return false;
        const int restore = 9;
        var hasFocus = GetForegroundWindow() == id;
        if (IsIconic(id)) ShowWindowAsync(id, restore);
        // If Windows refuses this, it flashes the window's entry in the taskbar.
        SetForegroundWindow(id);
        return hasFocus;
    }

    static bool TryFocusOnX11(nint id)
    {
        var server = XOpenDisplay(0);
        if (server == 0) return false;
        _ = XGetInputFocus(server, out var focusedWindow, out _);
        // On GNOME, a window can keep the focus while it is hidden to show the desktop. So this asks for the focus in any case.
        RequestFocus(server, id);
        _ = XCloseDisplay(server);
        return focusedWindow == id;
    }

    /// <summary>Sends the same request to the window manager as a taskbar whose entry the user clicks.</summary>
    static void RequestFocus(nint server, nint id)
    {
        const int clientMessage = 33;
        const nint fromTaskbar = 2;
        const nint toWindowManager = 0x180000; // SubstructureNotifyMask and SubstructureRedirectMask
        var request = new ClientMessage
        {
            EventType = clientMessage,
            Window = id,
            MessageType = XInternAtom(server, "_NET_ACTIVE_WINDOW", onlyIfExists: false),
            BitsPerValue = 32,
            Source = fromTaskbar,
        };
        _ = XSendEvent(server, XDefaultRootWindow(server), propagates: false, toWindowManager, ref request);
    }

    // ---- Structures and functions of the operating systems. The structure has only the fields that are used here. ----

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    struct ClientMessage
    {
        [FieldOffset(0)] public int EventType;
        [FieldOffset(32)] public nint Window;
        [FieldOffset(40)] public nint MessageType;
        [FieldOffset(48)] public int BitsPerValue;
        [FieldOffset(56)] public nint Source;
    }

    /// <param name="revertTo">Where the focus goes when the window closes.</param>
    [LibraryImport("libX11.so.6")]
    private static partial int XGetInputFocus(nint server, out nint window, out int revertTo);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint server, string name, [MarshalAs(UnmanagedType.Bool)] bool onlyIfExists);

    [LibraryImport("libX11.so.6")]
    private static partial int XSendEvent(
        nint server, nint window, [MarshalAs(UnmanagedType.Bool)] bool propagates, nint receivers, ref ClientMessage message);

    [LibraryImport("user32.dll")]
    private static partial nint GetForegroundWindow();

    [LibraryImport("user32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool IsWindowVisible(nint window);

    [LibraryImport("user32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool IsIconic(nint window);

    [LibraryImport("user32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool ShowWindowAsync(nint window, int command);

    [LibraryImport("user32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool SetForegroundWindow(nint window);
}
