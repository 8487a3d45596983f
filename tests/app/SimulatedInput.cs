using System.Runtime.InteropServices;

namespace Whale.Tests.App;

/// <summary>Simulates mouse clicks and key presses on a virtual display. The app receives them like a real player's input.</summary>
sealed partial class SimulatedInput : IDisposable
{
    const string Library = "libXtst.so.6";

    // For these keys, Tap takes X11's numbers instead of letters.
    public const char Enter = '\uFF0D';
    public const char EnterOnNumberPad = '\uFF8D';
    public const char RightControl = '\uFFE4';
    public const char RightShift = '\uFFE2';

    readonly VirtualDisplay display = new();

    /// <summary>Whether the library that simulates input is installed.</summary>
    public static bool IsAvailable => NativeLibrary.TryLoad(Library, out _);

    /// <summary>Value of the environment variable DISPLAY for the app that should receive the input.</summary>
    public string DisplayName => display.Name;

    /// <summary>Presses and releases the mouse button without a pause. Returns when the display has received both events.</summary>
    public void Click()
    {
        XTestFakeButtonEvent(display.Connection, button: 1, isDown: true, delay: 0);
        XTestFakeButtonEvent(display.Connection, button: 1, isDown: false, delay: 0);
        _ = XSync(display.Connection, false);
    }

    /// <summary>
    /// Takes the focus away from the window, gives it back and clicks at once, like a player who returns from another window by clicking.
    /// </summary>
    public void ReturnByClicking()
    {
        const nint noWindow = 0;
        const int revertToNone = 0;
        const nint now = 0;
        _ = XGetInputFocus(display.Connection, out var window, out _);
        _ = XSetInputFocus(display.Connection, noWindow, revertToNone, now);
        _ = XSetInputFocus(display.Connection, window, revertToNone, now);
        Click();
    }

    /// <param name="letterOrKey">The letter on a key, or one of the constants of this class.</param>
    public void Tap(char letterOrKey)
    {
        var key = XKeysymToKeycode(display.Connection, letterOrKey);
        XTestFakeKeyEvent(display.Connection, key, isDown: true, delay: 0);
        XTestFakeKeyEvent(display.Connection, key, isDown: false, delay: 0);
        _ = XSync(display.Connection, false);
    }

    public void Dispose() => display.Dispose();

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, [MarshalAs(UnmanagedType.Bool)] bool discards);

    [LibraryImport("libX11.so.6")]
    private static partial byte XKeysymToKeycode(nint display, nint symbol);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetInputFocus(nint display, out nint window, out int revertTo);

    /// <param name="revertTo">Where the focus goes when the window closes.</param>
    [LibraryImport("libX11.so.6")]
    private static partial int XSetInputFocus(nint display, nint window, int revertTo, nint time);

    [LibraryImport(Library)]
    private static partial int XTestFakeButtonEvent(nint display, uint button, [MarshalAs(UnmanagedType.Bool)] bool isDown, nint delay);

    [LibraryImport(Library)]
    private static partial int XTestFakeKeyEvent(nint display, uint key, [MarshalAs(UnmanagedType.Bool)] bool isDown, nint delay);
}
