using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>The memory of the native libraries.</summary>
static partial class Heap
{
    /// <summary>glibc's number for the size from which a piece of memory stands by itself.</summary>
    const int LeastOfItsOwn = -3;

    /// <summary>
    /// Pictures get memory of their own on Linux, which goes back when they do. glibc would raise the size for that with each larger one
    /// that it lets go, and keep the holes of all others.
    /// </summary>
    public static void KeepPicturesApart()
    {
        if (OperatingSystem.IsLinux()) _ = Set(LeastOfItsOwn, 1 << 20);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int option, int value);
}
