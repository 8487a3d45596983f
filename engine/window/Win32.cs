using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>The few things that are asked of a window on Windows itself.</summary>
static partial class Win32
{
    const uint OwnInputMethod = 0x10;

    /// <summary>Makes a finger on the display a press at once, and for as long as it rests. Else Windows waits whether it becomes a right click.</summary>
    public static void FeelFingers(nint window) => SetProp(window, "MicrosoftTabletPenServiceProperty", 1);

    /// <summary>Whether keys go to the method by which the player writes Chinese. While they do, a game doesn't hear them.</summary>
    public static void WriteWords(nint window, bool isWriting) => ImmAssociateContextEx(window, 0, isWriting ? OwnInputMethod : 0);

    [LibraryImport("user32.dll", EntryPoint = "SetPropW", StringMarshalling = StringMarshalling.Utf16)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool SetProp(nint window, string name, nint value);

    [LibraryImport("imm32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool ImmAssociateContextEx(nint window, nint method, uint flags);
}
