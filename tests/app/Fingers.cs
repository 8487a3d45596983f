using System.Runtime.InteropServices;

namespace Whale.Tests.App;

/// <summary>Simulates mouse clicks and key presses on a virtual display. The app receives them like a real player's input.</summary>
sealed partial class Fingers : IDisposable
{
    const string Library = "libXtst.so.6";

    readonly VirtualScreen screen = new();

    public static bool Exist => NativeLibrary.TryLoad(Library, out _);

    public string Name => screen.Name;

    /// <summary>Presses and releases the mouse button without a pause. Returns when the display has received both events.</summary>
    public void Click()
    {
        XTestFakeButtonEvent(screen.Connection, button: 1, isDown: true, delay: 0);
        XTestFakeButtonEvent(screen.Connection, button: 1, isDown: false, delay: 0);
        _ = XSync(screen.Connection, false);
    }

    /// <summary>
    /// Takes the focus away from the window, gives it back and clicks at once, like a player who returns from another window by clicking.
    /// </summary>
    public void ClickFromOtherWindow()
    {
        _ = XGetInputFocus(screen.Connection, out var window, out _);
        _ = XSetInputFocus(screen.Connection, window: 0, next: 0, time: 0);
        _ = XSetInputFocus(screen.Connection, window, next: 0, time: 0);
        Click();
    }

    public void Tap(char letter)
    {
        var key = XKeysymToKeycode(screen.Connection, letter);
        XTestFakeKeyEvent(screen.Connection, key, isDown: true, delay: 0);
        XTestFakeKeyEvent(screen.Connection, key, isDown: false, delay: 0);
        _ = XSync(screen.Connection, false);
    }

    public void Dispose() => screen.Dispose();

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, [MarshalAs(UnmanagedType.Bool)] bool discards);

    [LibraryImport("libX11.so.6")]
    private static partial byte XKeysymToKeycode(nint display, nint symbol);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetInputFocus(nint display, out nint window, out int next);

    [LibraryImport("libX11.so.6")]
    private static partial int XSetInputFocus(nint display, nint window, int next, nint time);

    [LibraryImport(Library)]
    private static partial int XTestFakeButtonEvent(nint display, uint button, [MarshalAs(UnmanagedType.Bool)] bool isDown, nint delay);

    [LibraryImport(Library)]
    private static partial int XTestFakeKeyEvent(nint display, uint key, [MarshalAs(UnmanagedType.Bool)] bool isDown, nint delay);
}
