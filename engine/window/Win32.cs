using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Whale.Engine;

/// <summary>Changes two window settings through the Windows API, because SDL doesn't support them.</summary>
static unsafe partial class Win32
{
    /// <summary>Returns the handle that Windows has for a window.</summary>
    public static nint HandleOf(SDL_Window* window) =>
        SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);

    /// <summary>
    /// Reports a finger as soon as it touches the display. By default, Windows first waits to see whether the touch becomes a right click.
    /// </summary>
    public static void ReportTouchesWithoutDelay(nint window) => SetProp(window, "MicrosoftTabletPenServiceProperty", 1);

    /// <summary>Turns the input method (IME) off until SDL turns it on again, so that it doesn't show a password's characters.</summary>
    public static void TurnInputMethodOff(nint window) => ImmAssociateContextEx(window, 0, 0);

    [LibraryImport("user32.dll", EntryPoint = "SetPropW", StringMarshalling = StringMarshalling.Utf16)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool SetProp(nint window, string name, nint value);

    [LibraryImport("imm32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool ImmAssociateContextEx(nint window, nint method, uint flags);
}
