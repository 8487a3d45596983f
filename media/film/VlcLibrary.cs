using System.Runtime.InteropServices;
using System.Runtime.Versioning;
using LibVLCSharp.Shared;
using Microsoft.Win32;

namespace Whale.Media.Film;

/// <summary>Finds and loads the VLC library, which decodes films.</summary>
static class VlcLibrary
{
    static readonly Lazy<LibVLC?> LazyInstance = new(Load);

    /// <summary>The library, or null if VLC isn't installed. The first read loads the library, which takes a moment.</summary>
    public static LibVLC? Instance => LazyInstance.Value;

    public static bool IsInstalled => Instance != null;

    static LibVLC? Load()
    {
        // The app would crash if it ended while the library loads.
        AppDomain.CurrentDomain.ProcessExit += WaitForLibrary;
        // LibVLCSharp looks for a file name that Debian's package of the library doesn't have.
        NativeLibrary.SetDllImportResolver(typeof(LibVLC).Assembly, (name, _, _) =>
            name == "libvlc" && NativeLibrary.TryLoad("libvlc.so.5", out var library) ? library : 0);
        try
        {
            if (OperatingSystem.IsWindows()) Core.Initialize(FindWindowsFolder());
            return HasSoundDevice() ? new LibVLC("--quiet") : new LibVLC("--quiet", "--no-audio");
        }
        catch (Exception error) when (error is DllNotFoundException or VLCException or TypeInitializationException)
        {
            return null;
        }
    }

    /// <summary>Reading <see cref="Instance"/> blocks until <see cref="Load"/> has returned.</summary>
    static void WaitForLibrary(object? sender, EventArgs exit) => _ = Instance;

    [SupportedOSPlatform("windows")]
    static string FindWindowsFolder()
    {
        var registeredFolder = Registry.GetValue(@"HKEY_LOCAL_MACHINE\SOFTWARE\VideoLAN\VLC", "InstallDir", null) as string;
        var programs = Environment.GetFolderPath(Environment.SpecialFolder.ProgramFiles);
        return registeredFolder ?? Path.Combine(programs, "VideoLAN", "VLC");
    }

    static bool HasSoundDevice()
    {
        if (!OperatingSystem.IsLinux()) return true;
        var hasSoundServer = Environment.GetEnvironmentVariable("PULSE_SERVER") != null;
        return hasSoundServer || Directory.Exists("/dev/snd");
    }
}
