using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>Configures the memory allocator of the native libraries.</summary>
static partial class NativeHeap
{
    /// <summary>Value of the constant M_MMAP_THRESHOLD in glibc.</summary>
    const int MmapThreshold = -3;

    /// <summary>Makes glibc return the memory of a large picture to the system when the picture is freed.</summary>
    public static void SetMmapThreshold()
    {
        // Setting the threshold also prevents glibc from raising it.
        if (OperatingSystem.IsLinux()) _ = Set(MmapThreshold, 1 << 20);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int option, int value);
}
