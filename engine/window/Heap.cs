using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>Configures the memory of the native libraries.</summary>
static partial class Heap
{
    /// <summary>glibc's option for the size above which an allocation gets its own memory mapping.</summary>
    const int MmapThreshold = -3;

    /// <summary>
    /// Gives each picture its own memory mapping on Linux, which goes back to the system when the picture is freed. By default, glibc
    /// raises the size for this whenever a larger picture is freed. Gaps between pictures would then stay allocated.
    /// </summary>
    public static void KeepPicturesApart()
    {
        if (OperatingSystem.IsLinux()) _ = Set(MmapThreshold, 1 << 20);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int option, int value);
}
