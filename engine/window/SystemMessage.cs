using System.Runtime.InteropServices;
using Tmds.DBus.Protocol;

namespace Whale.Engine;

/// <summary>Shows a message if the app can't open its window. SDL's own message boxes can't show Chinese on Linux.</summary>
public static partial class SystemMessage
{
    /// <summary>Flags of the Windows function MessageBox: an error icon, and in front of all other windows.</summary>
    const uint Error = 0x10, InFront = 0x10000;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    public static void Show(string title, string text)
    {
        if (OperatingSystem.IsWindows()) _ = MessageBox(0, text, title, Error | InFront);
        else if (DBusAddress.Session is { Length: > 0 } bus) Task.Run(() => Notify(bus, title, text)).Wait(Patience);
    }

    static async Task Notify(string bus, string title, string text)
    {
        using var desktop = new DBusConnection(bus);
        try
        {
            await desktop.ConnectAsync();
            await desktop.CallMethodAsync(Notice(desktop, title, text));
        }
        catch (Exception error) when (error is DBusExceptionBase or ArgumentException)
        {
            // If the desktop doesn't support notifications, the message is only in the log.
        }
    }

    static MessageBuffer Notice(DBusConnection desktop, string title, string text)
    {
        using var writer = desktop.GetMessageWriter();
        writer.WriteMethodCallHeader(
            "org.freedesktop.Notifications", "/org/freedesktop/Notifications", "org.freedesktop.Notifications", "Notify", "susssasa{sv}i");
        writer.WriteString(title);
        writer.WriteUInt32(0);
        writer.WriteString("dialog-error");
        writer.WriteString(title);
        writer.WriteString(text);
        writer.WriteArray(Array.Empty<string>());
        writer.WriteDictionary(new Dictionary<string, VariantValue> { ["urgency"] = (byte)2 });
        writer.WriteInt32(0); // The notification stays until it is closed.
        return writer.CreateMessage();
    }

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
