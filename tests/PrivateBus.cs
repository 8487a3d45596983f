using System.Diagnostics;

namespace Whale.Tests;

/// <summary>A private D-Bus session bus, without any of the desktop's services.</summary>
sealed class PrivateBus : IDisposable
{
    static readonly string Rules = $"""
        <busconfig>
          <type>session</type>
          <listen>unix:tmpdir={Path.GetTempPath()}</listen>
          <policy context="default"><allow send_destination="*" eavesdrop="true"/><allow eavesdrop="true"/><allow own="*"/></policy>
        </busconfig>
        """;

    readonly string rules = Path.GetTempFileName();
    readonly Process daemon;

    public PrivateBus()
    {
        File.WriteAllText(rules, Rules);
        daemon = Process.Start(
            new ProcessStartInfo("dbus-daemon", ["--config-file", rules, "--nofork", "--print-address"]) { RedirectStandardOutput = true })!;
        Address = daemon.StandardOutput.ReadLine()!;
    }

    public string Address { get; }

    public void Dispose()
    {
        daemon.Kill();
        daemon.Dispose();
        File.Delete(rules);
    }
}
