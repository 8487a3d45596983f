using Tmds.DBus.Protocol;

namespace Whale.Engine.Storage;

/// <summary>
/// The desktop's secret store, such as GNOME Keyring, KWallet or KeePassXC. Locked secrets aren't read, because the desktop would ask the
/// player for a password first.
/// </summary>
/// <param name="bus">Address of the D-Bus on which the keyring is.</param>
public sealed class Keyring(string bus)
{
    // Names of the Secret Service API on D-Bus.
    const string ServiceName = "org.freedesktop.secrets";
    const string ServicePath = "/org/freedesktop/secrets";
    const string DefaultCollectionPath = ServicePath + "/aliases/default";
    const string ServiceInterface = "org.freedesktop.Secret.Service";
    const string CollectionInterface = "org.freedesktop.Secret.Collection";
    const string ItemInterface = "org.freedesktop.Secret.Item";

    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(3);

    /// <summary>The keyring of this desktop, or null if there is none.</summary>
    public static Keyring? ForDesktop => OperatingSystem.IsLinux() && DBusAddress.Session is { Length: > 0 } bus ? new(bus) : null;

    /// <summary>Writes the arguments of a D-Bus call.</summary>
    delegate void WriteArguments(ref MessageWriter writer);

    /// <summary>Returns the secret with this name, or null if there is none or it can't be read.</summary>
    public byte[]? Read(string name)
    {
        return TryCall<byte[]?>(ReadSecret);

        async Task<byte[]?> ReadSecret(DBusConnection connection, string session)
        {
            var found = await FindItems(connection, name);
            if (found.Unlocked is not [var item, ..]) return null;
            var request = CreateCall(connection, item, ItemInterface, "GetSecret", "o", WriteSession);
            return await connection.CallMethodAsync(request, static (answer, _) => SecretOf(answer), null);

            void WriteSession(ref MessageWriter writer) => writer.WriteObjectPath(session);
        }
    }

    /// <summary>Stores a secret, unless there is already one with this name.</summary>
    public void Store(string name, byte[] secret)
    {
        TryCall(StoreSecret);

        // Returns whether the secret is new. Nobody needs to know, but TryCall requires a result.
        async Task<bool> StoreSecret(DBusConnection connection, string session)
        {
            var found = await FindItems(connection, name);
            var isStoredAlready = found.Unlocked.Length > 0 || found.Locked.Length > 0;
            if (isStoredAlready) return false;
            await connection.CallMethodAsync(
                CreateCall(connection, DefaultCollectionPath, CollectionInterface, "CreateItem", "a{sv}(oayays)b", WriteItem));
            return true;

            void WriteItem(ref MessageWriter writer)
            {
                writer.WriteDictionary(new Dictionary<string, VariantValue>
                {
                    [ItemInterface + ".Label"] = "Whale",
                    [ItemInterface + ".Attributes"] = new Dict<string, string>(AttributesOf(name)),
                });
                // The secret is a structure: the session, parameters for encryption, the value and its content type.
                writer.WriteStructureStart();
                writer.WriteObjectPath(session);
                writer.WriteArray(Array.Empty<byte>());
                writer.WriteArray(secret);
                writer.WriteString("application/octet-stream");
                const bool replacesExisting = false;
                writer.WriteBool(replacesExisting);
            }
        }
    }

    /// <summary>
    /// Connects to the keyring over D-Bus and sends a request. Returns the type's default value if this fails or takes too long.
    /// </summary>
    /// <param name="sendRequest">Gets the connection and the path of the session.</param>
    T? TryCall<T>(Func<DBusConnection, string, Task<T>> sendRequest)
    {
        using var connection = new DBusConnection(bus);
        try
        {
            var answer = Task.Run(async () =>
            {
                await connection.ConnectAsync();
                var session = await OpenSession(connection);
                return await sendRequest(connection, session);
            });
            return answer.Wait(Timeout) ? answer.Result : default;
        }
        catch (AggregateException error) when (error.InnerException is DBusExceptionBase)
        {
            return default;
        }
    }

    /// <summary>Opens a session in which secrets are sent without encryption. Returns its path.</summary>
    static Task<string> OpenSession(DBusConnection connection)
    {
        var request = CreateCall(connection, ServicePath, ServiceInterface, "OpenSession", "sv", (ref MessageWriter writer) =>
        {
            writer.WriteString("plain");
            writer.WriteVariantString("");
        });
        return connection.CallMethodAsync(request, static (answer, _) =>
        {
            var reader = answer.GetBodyReader();
            reader.ReadVariantValue(); // is only needed for encryption
            return reader.ReadObjectPathAsString();
        }, null);
    }

    /// <summary>Returns the paths of all secrets with this name.</summary>
    static Task<(string[] Unlocked, string[] Locked)> FindItems(DBusConnection connection, string name)
    {
        var request = CreateCall(connection, ServicePath, ServiceInterface, "SearchItems", "a{ss}", (ref MessageWriter writer) =>
        {
            // WriteDictionary can't write plain strings as values.
            var start = writer.WriteDictionaryStart();
            foreach (var (key, value) in AttributesOf(name))
            {
                writer.WriteDictionaryEntryStart();
                writer.WriteString(key);
                writer.WriteString(value);
            }
            writer.WriteDictionaryEnd(start);
        });
        return connection.CallMethodAsync(request, static (answer, _) =>
        {
            var reader = answer.GetBodyReader();
            var unlocked = reader.ReadArrayOfObjectPath();
            var locked = reader.ReadArrayOfObjectPath();
            return (ToStrings(unlocked), ToStrings(locked));
        }, null);
    }

    /// <summary>Attributes by which the keyring finds a secret again.</summary>
    static Dictionary<string, string> AttributesOf(string name) => new() { ["application"] = "whale", ["name"] = name };

    static string[] ToStrings(ObjectPath[] paths) => Array.ConvertAll(paths, path => path.ToString());

    static byte[] SecretOf(Message answer)
    {
        var reader = answer.GetBodyReader();
        reader.AlignStruct(); // The three values below form a structure, unlike those of the answers above.
        reader.ReadObjectPath(); // the session
        reader.ReadArrayOfByte(); // parameters for encryption
        return reader.ReadArrayOfByte();
    }

    /// <param name="signature">Types of the arguments, as D-Bus writes them.</param>
    static MessageBuffer CreateCall(
        DBusConnection connection, string path, string interfaceName, string method, string signature, WriteArguments writeArguments)
    {
        var writer = connection.GetMessageWriter();
        try
        {
            writer.WriteMethodCallHeader(ServiceName, path, interfaceName, method, signature);
            writeArguments(ref writer);
            return writer.CreateMessage();
        }
        finally
        {
            writer.Dispose();
        }
    }
}
