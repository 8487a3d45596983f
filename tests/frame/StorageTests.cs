namespace Whale.Tests.Frame;

/// <summary>Files beside the settings: pictures for the player, and what was left half done.</summary>
public sealed class StorageTests : IDisposable
{
    readonly Home home = new();

    public void Dispose() => home.Dispose();

    [Fact]
    public void Pictures_are_saved_for_the_player_and_half_done_files_go()
    {
        Assert.Equal("已存到 Pictures", home.World.Gallery.Save(Art.Icon("whale"), "新用户引导图"));
        var picture = Assert.Single(Directory.GetFiles(Path.Combine(home.World.Folder, "Pictures")));
        Assert.StartsWith("新用户引导图_20260601_", Path.GetFileName(picture));
        Assert.Equal("PNG"u8, File.ReadAllBytes(picture).AsSpan(1, 3));

        File.WriteAllText(Path.Combine(home.World.Folder, "half.tmp"), "");
        home.Game.OnPrivacyConsentGranted();
        Assert.Empty(Directory.GetFiles(home.World.Folder, "*.tmp"));
    }
}
