using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>Configures the memory allocator of the native libraries.</summary>
static partial class NativeHeap
{
    /// <summary>Number of glibc's option M_MMAP_THRESHOLD.</summary>
    const int MmapThreshold = -3;

    /// <summary>
    /// Makes glibc return the memory of large freed pictures to the system. Otherwise, the threshold would rise, and later pictures would
    /// fragment the heap.
    /// </summary>
    public static void SetMmapThreshold()
    {
        if (OperatingSystem.IsLinux()) _ = Set(MmapThreshold, 1 << 20);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int option, int value);
}
