using Whale.Media.Web;

namespace Whale.Tests.Media;

public sealed class BrowserProfileTests : IDisposable
{
    readonly TemporaryFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public void A_new_profile_replaces_old_ones_but_never_the_familys_own_folders_behind_a_link()
    {
        var familyFolder = Directory.CreateDirectory(Path.Combine(folder.Path, "family"));
        var photos = familyFolder.CreateSubdirectory("photos");
        var link = Directory.CreateSymbolicLink(Path.Combine(folder.Path, "link"), familyFolder.FullName);
        var oldProfile = new BrowserProfile(link.FullName);
        var newProfile = new BrowserProfile(link.FullName);
        Assert.False(Directory.Exists(oldProfile.Folder));
        Assert.True(Directory.Exists(newProfile.Folder));
        Assert.True(Directory.Exists(photos.FullName));
    }
}
