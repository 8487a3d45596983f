using System.Diagnostics;

namespace Whale.Tests;

/// <summary>A private D-Bus session bus, without any of the desktop's services.</summary>
sealed class PrivateBus : IDisposable
{
    static readonly string Configuration = $"""
        <busconfig>
          <type>session</type>
          <listen>unix:tmpdir={Path.GetTempPath()}</listen>
          <policy context="default">
            <!-- Every program may send and receive all messages, and offer any service. -->
            <allow send_destination="*" eavesdrop="true"/>
            <allow eavesdrop="true"/>
            <allow own="*"/>
          </policy>
        </busconfig>
        """;

    readonly string configurationFile = Path.GetTempFileName();
    readonly Process daemon;

    public PrivateBus()
    {
        File.WriteAllText(configurationFile, Configuration);
        string[] arguments = ["--config-file", configurationFile, "--nofork", "--print-address"];
        daemon = Process.Start(new ProcessStartInfo("dbus-daemon", arguments) { RedirectStandardOutput = true })!;
        Address = daemon.StandardOutput.ReadLine()!;
    }

    public string Address { get; }

    public void Dispose()
    {
        daemon.Kill();
        daemon.Dispose();
        File.Delete(configurationFile);
    }
}
