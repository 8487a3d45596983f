using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>Configures the memory allocator of the native libraries.</summary>
static partial class NativeHeap
{
    /// <summary>glibc's option for the size above which an allocation gets its own memory mapping.</summary>
    const int MmapThreshold = -3;

    /// <summary>
    /// Gives each large picture its own memory mapping on Linux, so that the system gets the memory back when the picture is freed. By
    /// default, glibc raises the minimum size for this whenever it frees a larger block. Later pictures would then share the heap and leave
    /// gaps.
    /// </summary>
    public static void SetMmapThreshold()
    {
        if (OperatingSystem.IsLinux()) _ = Set(MmapThreshold, 1 << 20);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int option, int value);
}
