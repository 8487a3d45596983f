using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Whale.Tests;

/// <summary>
/// Keeps tests away from the desktop of whoever runs them: nothing is shown or heard there, and no files are left behind.
/// </summary>
static partial class TestIsolation
{
    /// <summary>Sets environment variables before the first test runs.</summary>
    [ModuleInitializer]
    public static void Begin()
    {
        if (!OperatingSystem.IsLinux()) return;

        // The test runner is another program, which only loads this assembly. If the assembly itself is the program, a test or ./bench has
        // started it and set these variables.
        var hasInheritedVariables = Assembly.GetEntryAssembly() == typeof(TestIsolation).Assembly;
        if (hasInheritedVariables) return;

        var display = new VirtualDisplay(); // exits together with this process
        Set("DISPLAY", display.Name);
        // Nothing answers at these addresses, so the desktop shows no notifications and plays no sound.
        Set("DBUS_SESSION_BUS_ADDRESS", "unix:path=/dev/null");
        Set("PULSE_SERVER", "unix:/dev/null");
        Set("ALSA_CONFIG_PATH", "/dev/null");

        // Connects to the tests' own servers directly, because a proxy can't reach them.
        Set("no_proxy", "localhost,127.0.0.1");

        var folder = Directory.CreateTempSubdirectory("whale-tests-").FullName;
        Set("TMPDIR", folder);
        // Directory.Delete would throw if a browser is still writing there.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Process.Start("rm", ["-rf", folder]);
    }

    /// <summary>Sets an environment variable for .NET and for native libraries, because neither sees the other's changes.</summary>
    static void Set(string variable, string value)
    {
        Environment.SetEnvironmentVariable(variable, value);
        _ = SetForLibraries(variable, value, overwrites: 1);
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetForLibraries(string variable, string value, int overwrites);
}
