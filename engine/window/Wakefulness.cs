using System.Diagnostics;
using System.Runtime.InteropServices;
using Tmds.DBus.Protocol;

namespace Whale.Engine;

/// <summary>While it lasts, the desktop doesn't darken the display: who only watches touches nothing.</summary>
sealed partial class Wakefulness : IDisposable
{
    const uint UntilToldOtherwise = 0x80000000, Display = 2;

    /// <summary>Less than the shortest time after which a display goes dark.</summary>
    static readonly TimeSpan Interval = TimeSpan.FromSeconds(30);

    readonly CancellationTokenSource end = new();

    /// <summary>The desktop forgets the wish when this is closed, however the app ends.</summary>
    DBusConnection? desktop;

    public Wakefulness()
    {
        if (OperatingSystem.IsWindows()) _ = SetThreadExecutionState(UntilToldOtherwise | Display);
        else if (OperatingSystem.IsMacOS()) Process.Start("caffeinate", ["-d", "-w", $"{Environment.ProcessId}"]).Dispose();
        else Task.Run(AskDesktop);
    }

    async Task AskDesktop()
    {
        try
        {
            desktop = new DBusConnection(DBusAddress.Session ?? "");
            await desktop.ConnectAsync();
            await desktop.CallMethodAsync(Wish(desktop));
        }
        catch (Exception error) when (error is DBusExceptionBase or ArgumentException)
        {
            await Stir();
        }
    }

    /// <summary>Where no desktop listens, the display itself is told again and again that somebody is there.</summary>
    async Task Stir()
    {
        var display = X11.Open(0);
        while (display != 0 && !end.IsCancellationRequested)
        {
            _ = X11.ResetScreenSaver(display);
            _ = X11.Flush(display);
            await Task.Delay(Interval, end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    static MessageBuffer Wish(DBusConnection desktop)
    {
        using var writer = desktop.GetMessageWriter();
        writer.WriteMethodCallHeader(
            "org.freedesktop.ScreenSaver", "/org/freedesktop/ScreenSaver", "org.freedesktop.ScreenSaver", "Inhibit", signature: "ss");
        writer.WriteString("Whale");
        writer.WriteString("A child watches.");
        return writer.CreateMessage();
    }

    public void Dispose()
    {
        end.Cancel();
        desktop?.Dispose();
    }

    [LibraryImport("kernel32.dll")]
    private static partial uint SetThreadExecutionState(uint state);
}
