using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>Configures the memory allocator of the native libraries.</summary>
static partial class NativeHeap
{
    /// <summary>Value of the constant M_MMAP_THRESHOLD in glibc.</summary>
    const int MmapThreshold = -3;

    /// <summary>
    /// Makes glibc return the memory of large freed pictures to the system, so that they don't fragment the heap. By default, glibc raises
    /// the threshold while the app runs.
    /// </summary>
    public static void SetMmapThreshold()
    {
        if (OperatingSystem.IsLinux()) _ = Set(MmapThreshold, 1 << 20);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int option, int value);
}
