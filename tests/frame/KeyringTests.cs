using Tmds.DBus.Protocol;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests where the app stores the key that encrypts the saved password.</summary>
public sealed class KeyringTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-keyring-").FullName;
    readonly PrivateBus bus = new();
    readonly SecretService service = new();

    /// <summary>Connects the simulated keyring to the bus. The app has a connection of its own.</summary>
    readonly DBusConnection serviceConnection;

    public KeyringTests() => serviceConnection = new DBusConnection(bus.Address);

    string KeyFile => Path.Combine(folder, "secrets.key");

    /// <summary>The saved password, as the app reads it after a restart.</summary>
    string SavedPassword => Open().GetText("SavedPassword");

    public void Dispose()
    {
        serviceConnection.Dispose();
        bus.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    Settings Open() => new(new SecretFile(Path.Combine(folder, "secrets"), new Keyring(bus.Address), new Log()));

    void Save(string password)
    {
        var secrets = Open();
        secrets.Set("SavedPassword", password);
        secrets.Save();
    }

    /// <summary>Starts the keyring. Before this call, the desktop has none.</summary>
    async Task StartService()
    {
        await serviceConnection.ConnectAsync();
        serviceConnection.AddMethodHandler(service);
        await serviceConnection.RequestNameAsync("org.freedesktop.secrets", RequestNameOptions.None);
    }

    /// <summary>Waits until the app has moved the key from its file into the keyring, which it does in the background.</summary>
    void WaitUntilKeyIsMoved() => SpinWait.SpinUntil(() => !File.Exists(KeyFile), Play.Patience);

    [Fact]
    public async Task A_keyring_takes_over_the_key_stored_beside_the_password()
    {
        Save("geheim");
        var key = File.ReadAllBytes(KeyFile);

        await StartService();
        Assert.Equal("geheim", SavedPassword);
        WaitUntilKeyIsMoved();
        Assert.False(File.Exists(KeyFile));
        Assert.Equal(key, service.Secret);
        Assert.Equal("geheim", SavedPassword);
    }

    [Fact]
    public void A_password_stays_readable_even_if_its_key_couldnt_be_written_at_first()
    {
        // The app can't write the key, because a folder has the name of the file that it would write first.
        var obstacle = KeyFile + ".new";
        Directory.CreateDirectory(obstacle);
        var secrets = Open();
        secrets.Set("SavedPassword", "geheim");
        Assert.False(secrets.Save());

        Directory.Delete(obstacle);
        Assert.True(secrets.Save());
        Assert.Equal("geheim", SavedPassword);
    }

    [Fact]
    public async Task A_password_saved_while_the_keyring_is_locked_stays_readable()
    {
        await StartService();
        Save("geheim");
        WaitUntilKeyIsMoved();

        service.IsLocked = true;
        Assert.Equal("", SavedPassword);
        // The app can't read its key, so it creates a second one in a file. This key has to stay in the file, because the keyring never
        // replaces the first one.
        Save("neu");
        await AssertReadable();
        // Now the app can read the first key again, but mustn't use it.
        service.IsLocked = false;
        await AssertReadable();
        service.IsLocked = true;
        await AssertReadable();

        async Task AssertReadable()
        {
            Assert.Equal("neu", SavedPassword);
            await Task.Delay(200); // Time for the app to try to move the key, which it does in the background.
        }
    }
}
