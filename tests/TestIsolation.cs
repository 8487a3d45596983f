using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Whale.Tests;

/// <summary>Nothing that tests do is seen or heard by whoever runs them, nor left behind, however they are started.</summary>
static partial class TestIsolation
{
    /// <summary>Comes before the first test. A program that a test starts keeps what it is given.</summary>
    [ModuleInitializer]
    public static void Begin()
    {
        if (!OperatingSystem.IsLinux() || Assembly.GetEntryAssembly() == typeof(TestIsolation).Assembly) return;
        Set("DISPLAY", new VirtualScreen().Name);
        Set("DBUS_SESSION_BUS_ADDRESS", "unix:path=/dev/null");
        Set("PULSE_SERVER", "unix:/dev/null");
        Set("ALSA_CONFIG_PATH", "/dev/null");
        // A proxy would look for the tests' servers on its own computer.
        Set("no_proxy", "localhost,127.0.0.1");

        var folder = Directory.CreateTempSubdirectory("whale-tests-").FullName;
        Set("TMPDIR", folder);
        // A browser may still write there, which is an error in .NET and none here.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Process.Start("rm", ["-rf", folder]);
    }

    /// <summary>Libraries don't see what .NET sets, nor .NET what is set for them.</summary>
    static void Set(string variable, string value)
    {
        Environment.SetEnvironmentVariable(variable, value);
        _ = SetForLibraries(variable, value, overwrites: 1);
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetForLibraries(string variable, string value, int overwrites);
}
