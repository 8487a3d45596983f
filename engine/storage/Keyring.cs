using Tmds.DBus.Protocol;

namespace Whale.Engine.Storage;

/// <summary>
/// The desktop's secret store, such as GNOME Keyring, KWallet or KeePassXC. Locked secrets aren't read, because the desktop would ask the
/// player for a password first.
/// </summary>
public sealed class Keyring(string bus)
{
    const string Service = "org.freedesktop.secrets", Root = "/org/freedesktop/secrets", Interface = "org.freedesktop.Secret.";

    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(3);

    /// <summary>The keyring of this desktop, or null if there is none.</summary>
    public static Keyring? ForDesktop => OperatingSystem.IsLinux() && DBusAddress.Session is { Length: > 0 } bus ? new(bus) : null;

    /// <summary>Returns the secret with this name, or null if there is none or it can't be read.</summary>
    public byte[]? Read(string name) => TryCall<byte[]?>(async (desktop, session) =>
    {
        if (await Find(desktop, name) is not { Unlocked: [var item, ..] }) return null;
        return await desktop.CallMethodAsync(
            Call(desktop, item, "Item", "GetSecret", "o", (ref MessageWriter writer) => writer.WriteObjectPath(session)), ReadSecret, null);
    });

    /// <summary>Stores a secret, unless there is already one with this name.</summary>
    public void Store(string name, byte[] secret) => TryCall(async (desktop, session) =>
    {
        if (await Find(desktop, name) is not { Unlocked: [], Locked: [] }) return false;
        await desktop.CallMethodAsync(Call(desktop, Root + "/aliases/default", "Collection", "CreateItem", "a{sv}(oayays)b", Write));
        return true;

        void Write(ref MessageWriter writer)
        {
            writer.WriteDictionary(new Dictionary<string, VariantValue>
            {
                [Interface + "Item.Label"] = "Whale",
                [Interface + "Item.Attributes"] = new Dict<string, string>(Attributes(name)),
            });
            writer.WriteStructureStart();
            writer.WriteObjectPath(session);
            writer.WriteArray(Array.Empty<byte>());
            writer.WriteArray(secret);
            writer.WriteString("application/octet-stream");
            writer.WriteBool(false);
        }
    });

    delegate void Arguments(ref MessageWriter writer);

    static Dictionary<string, string> Attributes(string name) => new() { ["application"] = "whale", ["name"] = name };

    /// <summary>
    /// Connects to the keyring over D-Bus and sends a request. Returns the type's default value if this fails or takes too long.
    /// </summary>
    T? TryCall<T>(Func<DBusConnection, string, Task<T>> question)
    {
        using var desktop = new DBusConnection(bus);
        try
        {
            var answer = Task.Run(async () =>
            {
                await desktop.ConnectAsync();
                return await question(desktop, await OpenSession(desktop));
            });
            return answer.Wait(Timeout) ? answer.Result : default;
        }
        catch (AggregateException error) when (error.InnerException is DBusExceptionBase)
        {
            return default;
        }
    }

    static Task<string> OpenSession(DBusConnection desktop) => desktop.CallMethodAsync(
        Call(desktop, Root, "Service", "OpenSession", "sv", (ref MessageWriter writer) =>
        {
            writer.WriteString("plain");
            writer.WriteVariantString("");
        }),
        static (message, _) =>
        {
            var reader = message.GetBodyReader();
            reader.ReadVariantValue();
            return reader.ReadObjectPathAsString();
        }, null);

    static Task<(string[] Unlocked, string[] Locked)> Find(DBusConnection desktop, string name) => desktop.CallMethodAsync(
        Call(desktop, Root, "Service", "SearchItems", "a{ss}", (ref MessageWriter writer) =>
        {
            var start = writer.WriteDictionaryStart();
            foreach (var (key, value) in Attributes(name))
            {
                writer.WriteDictionaryEntryStart();
                writer.WriteString(key);
                writer.WriteString(value);
            }
            writer.WriteDictionaryEnd(start);
        }),
        static (message, _) =>
        {
            var reader = message.GetBodyReader();
            return (Paths(reader.ReadArrayOfObjectPath()), Paths(reader.ReadArrayOfObjectPath()));
        }, null);

    static string[] Paths(ObjectPath[] paths) => Array.ConvertAll(paths, path => path.ToString());

    static byte[] ReadSecret(Message message, object? state)
    {
        var reader = message.GetBodyReader();
        reader.AlignStruct();
        reader.ReadObjectPath();
        reader.ReadArrayOfByte();
        return reader.ReadArrayOfByte();
    }

    static MessageBuffer Call(DBusConnection desktop, string path, string part, string method, string signature, Arguments write)
    {
        var writer = desktop.GetMessageWriter();
        try
        {
            writer.WriteMethodCallHeader(Service, path, Interface + part, method, signature);
            write(ref writer);
            return writer.CreateMessage();
        }
        finally
        {
            writer.Dispose();
        }
    }
}
