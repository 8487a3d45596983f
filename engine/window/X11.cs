using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>The few things that are asked of a display on Linux itself.</summary>
static partial class X11
{
    const string Library = "libX11.so.6";

    /// <summary>0 when there is no display.</summary>
    [LibraryImport(Library, EntryPoint = "XOpenDisplay")]
    public static partial nint Open(nint name);

    /// <summary>Whether the display is there and knows OpenGL.</summary>
    public static bool CanShow(nint display) => display != 0 && QueryExtension(display, "GLX", out _, out _, out _);

    [LibraryImport(Library, EntryPoint = "XQueryExtension", StringMarshalling = StringMarshalling.Utf8)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool QueryExtension(nint display, string name, out int opcode, out int firstEvent, out int firstError);

    [LibraryImport(Library, EntryPoint = "XCloseDisplay")]
    public static partial int Close(nint display);

    [LibraryImport(Library, EntryPoint = "XResetScreenSaver")]
    public static partial int ResetScreenSaver(nint display);

    [LibraryImport(Library, EntryPoint = "XFlush")]
    public static partial int Flush(nint display);
}
