using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>Configures the memory allocator of the native libraries.</summary>
static partial class NativeHeap
{
    /// <summary>Value of the constant M_MMAP_THRESHOLD in glibc.</summary>
    const int MmapThreshold = -3;

    /// <summary>Value of the constant M_TRIM_THRESHOLD in glibc.</summary>
    const int TrimThreshold = -1;

    /// <summary>
    /// Makes glibc return the memory of a large picture to the system when the picture is freed. The smaller blocks that the software
    /// renderer frees after each frame stay with the app, because the next frame needs them again.
    /// </summary>
    public static void ReturnLargeBlocksWhenFreed()
    {
        if (!OperatingSystem.IsLinux()) return;
        // Once one threshold is set, glibc no longer adapts the other, so set both.
        _ = Set(MmapThreshold, 1 << 20);
        _ = Set(TrimThreshold, 16 << 20);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int option, int value);
}
