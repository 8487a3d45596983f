using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Whale.Tests.App;

/// <summary>A display of its own, on which clicks and keys come from the system as if a player had made them.</summary>
sealed partial class Fingers : IDisposable
{
    const string Library = "libXtst.so.6";

    readonly Process server;
    readonly nint display;

    public Fingers()
    {
        server = Process.Start(new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", "1600x720x24"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        Name = ":" + server.StandardOutput.ReadLine();
        display = XOpenDisplay(Name);
    }

    public static bool Exist => NativeLibrary.TryLoad(Library, out _);

    public string Name { get; }

    /// <summary>Presses and lets go without a pause, and returns when the display knows of it.</summary>
    public void Click()
    {
        XTestFakeButtonEvent(display, 1, true, 0);
        XTestFakeButtonEvent(display, 1, false, 0);
        _ = XSync(display, false);
    }

    public void Tap(char letter)
    {
        var key = XKeysymToKeycode(display, letter);
        XTestFakeKeyEvent(display, key, true, 0);
        XTestFakeKeyEvent(display, key, false, 0);
        _ = XSync(display, false);
    }

    public void Dispose()
    {
        server.Kill();
        server.Dispose();
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string name);

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, [MarshalAs(UnmanagedType.Bool)] bool discards);

    [LibraryImport("libX11.so.6")]
    private static partial byte XKeysymToKeycode(nint display, nint symbol);

    [LibraryImport(Library)]
    private static partial int XTestFakeButtonEvent(nint display, uint button, [MarshalAs(UnmanagedType.Bool)] bool isDown, nint delay);

    [LibraryImport(Library)]
    private static partial int XTestFakeKeyEvent(nint display, uint key, [MarshalAs(UnmanagedType.Bool)] bool isDown, nint delay);
}
