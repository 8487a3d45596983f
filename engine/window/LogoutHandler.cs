using System.Runtime.InteropServices;
using Microsoft.Win32;

namespace Whale.Engine;

/// <summary>
/// Ends a world when the user logs out or shuts the computer down. Dispose this object after <see cref="World.ShutDown"/>, because Windows
/// waits until then.
/// </summary>
sealed class LogoutHandler : IDisposable
{
    readonly PosixSignalRegistration logoutSignal;
    readonly TaskCompletionSource hasShutDown = new();

    public LogoutHandler(World world)
    {
        // Linux sends this signal when the user logs out. By default, it would end the app in the middle of a game.
        logoutSignal = PosixSignalRegistration.Create(PosixSignal.SIGTERM, signal =>
        {
            signal.Cancel = true;
            world.Exit();
        });
        // On Windows, .NET raises this event instead, on a thread of its own. Windows ends the app when the handler returns, or after five
        // seconds.
        if (OperatingSystem.IsWindows())
        {
            SystemEvents.SessionEnded += (_, _) =>
            {
                world.Exit();
                hasShutDown.Task.Wait();
            };
        }
    }

    public void Dispose()
    {
        hasShutDown.SetResult();
        logoutSignal.Dispose();
    }
}
