using System.Runtime.InteropServices;
using Tmds.DBus.Protocol;

namespace Whale.Engine;

/// <summary>Shows a message if the app can't open its window. SDL's own message boxes can't show Chinese on Linux.</summary>
public static partial class SystemMessage
{
    // Flags of the Windows function MessageBox.
    const uint ErrorIcon = 0x10;
    const uint InFrontOfAllWindows = 0x10000;

    /// <summary>Longest wait for the desktop to accept the message.</summary>
    static readonly TimeSpan DesktopTimeout = TimeSpan.FromSeconds(3);

    public static void Show(string title, string text)
    {
        if (OperatingSystem.IsWindows()) _ = MessageBox(owner: 0, text, title, ErrorIcon | InFrontOfAllWindows);
        else if (DBusAddress.Session is { Length: > 0 } bus) Task.Run(() => Notify(bus, title, text)).Wait(DesktopTimeout);
    }

    static async Task Notify(string bus, string title, string text)
    {
        using var desktop = new DBusConnection(bus);
        try
        {
            await desktop.ConnectAsync();
            await desktop.CallMethodAsync(CreateNotification(desktop, title, text));
        }
        catch (Exception error) when (error is DBusExceptionBase or ArgumentException)
        {
            // If the desktop doesn't support notifications, the message is only in the log.
        }
    }

    /// <summary>Creates a call of the desktop's notification service, which expects the arguments in this order.</summary>
    static MessageBuffer CreateNotification(DBusConnection desktop, string title, string text)
    {
        const string serviceName = "org.freedesktop.Notifications";
        const string argumentTypes = "susssasa{sv}i";
        const uint replacedNotification = 0;
        const byte criticalUrgency = 2;
        const int secondsShown = 0; // The notification stays until it is closed.

        using var writer = desktop.GetMessageWriter();
        writer.WriteMethodCallHeader(serviceName, "/org/freedesktop/Notifications", serviceName, "Notify", argumentTypes);
        writer.WriteString(title); // the app's name
        writer.WriteUInt32(replacedNotification);
        writer.WriteString("dialog-error"); // the icon
        writer.WriteString(title);
        writer.WriteString(text);
        writer.WriteArray(Array.Empty<string>()); // buttons
        writer.WriteDictionary(new Dictionary<string, VariantValue> { ["urgency"] = criticalUrgency });
        writer.WriteInt32(secondsShown);
        return writer.CreateMessage();
    }

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint flags);
}
