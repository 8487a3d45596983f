using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>Functions of Linux's window system that several classes need.</summary>
static partial class X11
{
    [LibraryImport("libX11.so.6")]
    internal static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    internal static partial int XCloseDisplay(nint server);

    [LibraryImport("libX11.so.6")]
    internal static partial nint XDefaultRootWindow(nint server);
}
