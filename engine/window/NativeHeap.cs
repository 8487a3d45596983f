using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>Configures the memory allocator of the native libraries.</summary>
static partial class NativeHeap
{
    /// <summary>glibc's M_MMAP_THRESHOLD: the size above which an allocation gets a memory mapping of its own.</summary>
    const int MmapThreshold = -3;

    /// <summary>
    /// Keeps glibc's mmap threshold constant, so that the memory of a large picture is returned to the system when the picture is freed. By
    /// default, the threshold rises when a larger block is freed, and later pictures would fragment the heap.
    /// </summary>
    public static void SetMmapThreshold()
    {
        if (OperatingSystem.IsLinux()) _ = Set(MmapThreshold, 1 << 20);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int option, int value);
}
