namespace Whale.Tests.Frame;

public sealed class StorageTests : IDisposable
{
    readonly TestComputer computer = new();

    public void Dispose() => computer.Dispose();

    [Fact]
    public void Pictures_are_saved_for_the_player_and_temporary_files_are_deleted()
    {
        var message = computer.World.Gallery.SaveAndDescribe(Art.Emoji("whale"), "新用户引导图");
        Assert.Equal("已存到 Pictures", message);
        var picture = Assert.Single(Directory.GetFiles(Path.Combine(computer.World.Folder, "Pictures")));
        Assert.StartsWith("新用户引导图_20260601_", Path.GetFileName(picture));
        // The letters PNG follow the first byte of each PNG file.
        Assert.Equal("PNG"u8, File.ReadAllBytes(picture).AsSpan(1, 3));

        File.WriteAllText(Path.Combine(computer.World.Folder, "half.tmp"), "");
        computer.Home.OnPrivacyConsentGranted();
        Assert.Empty(Directory.GetFiles(computer.World.Folder, "*.tmp"));
    }
}
