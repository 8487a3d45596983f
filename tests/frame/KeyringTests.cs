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
    readonly DBusConnection desktop;

    public KeyringTests() => desktop = new DBusConnection(bus.Address);

    string KeyFile => Path.Combine(folder, "secrets.key");

    public void Dispose()
    {
        desktop.Dispose();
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

    async Task StartService()
    {
        await desktop.ConnectAsync();
        desktop.AddMethodHandler(service);
        await desktop.RequestNameAsync("org.freedesktop.secrets", RequestNameOptions.None);
    }

    [Fact]
    public async Task A_keyring_takes_over_the_key_stored_beside_the_password()
    {
        Save("geheim");
        var key = File.ReadAllBytes(KeyFile);
        await StartService();
        Assert.Equal("geheim", Open().GetText("SavedPassword"));
        SpinWait.SpinUntil(() => !File.Exists(KeyFile), Play.Patience);
        Assert.False(File.Exists(KeyFile));
        Assert.Equal(key, service.Secret);
        Assert.Equal("geheim", Open().GetText("SavedPassword"));
    }

    [Fact]
    public void A_password_stays_readable_even_if_its_key_couldnt_be_written_at_first()
    {
        var secrets = Open();
        secrets.Set("SavedPassword", "geheim");
        Directory.CreateDirectory(KeyFile + ".new");
        Assert.False(secrets.Save());
        Directory.Delete(KeyFile + ".new");
        Assert.True(secrets.Save());
        Assert.Equal("geheim", Open().GetText("SavedPassword"));
    }

    [Fact]
    public async Task A_password_saved_while_the_keyring_is_locked_stays_readable()
    {
        await StartService();
        Save("geheim");
        SpinWait.SpinUntil(() => !File.Exists(KeyFile), Play.Patience);
        service.IsLocked = true;
        Assert.Equal("", Open().GetText("SavedPassword"));
        Save("neu");
        foreach (var isLocked in (bool[])[true, false, true])
        {
            service.IsLocked = isLocked;
            Assert.Equal("neu", Open().GetText("SavedPassword"));
            await Task.Delay(200);
        }
    }
}
