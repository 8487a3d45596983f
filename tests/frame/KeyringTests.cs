using Tmds.DBus.Protocol;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>
/// Tests where the app stores the key that encrypts the saved password: in the desktop's keyring, or in a file if there is none.
/// </summary>
public sealed class KeyringTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-keyring-").FullName;
    readonly PrivateBus bus = new();
    readonly SecretService keyring = new();

    /// <summary>Connects the simulated keyring to the bus. The app has a connection of its own.</summary>
    readonly DBusConnection keyringConnection;

    public KeyringTests() => keyringConnection = new DBusConnection(bus.Address);

    string KeyFile => Path.Combine(folder, "secrets.key");

    /// <summary>The saved password, as the app reads it after a restart.</summary>
    string SavedPassword => OpenSecrets().GetText("SavedPassword");

    public void Dispose()
    {
        keyringConnection.Dispose();
        bus.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task A_keyring_takes_over_the_key_stored_beside_the_password()
    {
        SavePassword("geheim");
        var key = File.ReadAllBytes(KeyFile);

        await StartKeyring();
        Assert.Equal("geheim", SavedPassword); // Reading the password also begins to move the key.
        WaitUntilKeyIsMoved();
        Assert.False(File.Exists(KeyFile));
        Assert.Equal(key, keyring.Secret);
        Assert.Equal("geheim", SavedPassword);
    }

    void SavePassword(string password)
    {
        var secrets = OpenSecrets();
        secrets.Set("SavedPassword", password);
        secrets.Save();
    }

    Settings OpenSecrets() => new(new SecretFile(Path.Combine(folder, "secrets"), new Keyring(bus.Address), new Log()));

    /// <summary>Starts the keyring. Before this call, the desktop has none.</summary>
    async Task StartKeyring()
    {
        await keyringConnection.ConnectAsync();
        keyringConnection.AddMethodHandler(keyring);
        await keyringConnection.RequestNameAsync("org.freedesktop.secrets", RequestNameOptions.None);
    }

    /// <summary>Waits until the app has moved the key from its file into the keyring, which it does in the background.</summary>
    void WaitUntilKeyIsMoved() => SpinWait.SpinUntil(() => !File.Exists(KeyFile), Play.Patience);

    [Fact]
    public void A_password_stays_readable_even_if_its_key_couldnt_be_written_at_first()
    {
        // The app can't write the key, because a folder has the name of the file that it would write first.
        var obstacle = KeyFile + ".new";
        Directory.CreateDirectory(obstacle);
        var secrets = OpenSecrets();
        secrets.Set("SavedPassword", "geheim");
        Assert.False(secrets.Save());

        Directory.Delete(obstacle);
        Assert.True(secrets.Save());
        Assert.Equal("geheim", SavedPassword);
    }

    [Fact]
    public async Task A_password_saved_while_the_keyring_is_locked_stays_readable()
    {
        await StartKeyring();
        SavePassword("old");
        WaitUntilKeyIsMoved();

        keyring.IsLocked = true;
        Assert.Equal("", SavedPassword);
        // The app can't read the key in the locked keyring, so it creates a second key in a file. The second key has to stay there, because
        // the app never replaces a key in the keyring.
        SavePassword("new");
        await AssertNewPasswordIsReadable();
        keyring.IsLocked = false;
        await AssertNewPasswordIsReadable();
        keyring.IsLocked = true;
        await AssertNewPasswordIsReadable();

        async Task AssertNewPasswordIsReadable()
        {
            Assert.Equal("new", SavedPassword);
            await Task.Delay(200); // Time for the app to try to move the key, which it does in the background.
        }
    }
}
