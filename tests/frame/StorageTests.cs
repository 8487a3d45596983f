namespace Whale.Tests.Frame;

public sealed class StorageTests : IDisposable
{
    readonly TestComputer computer = new();

    public void Dispose() => computer.Dispose();

    [Fact]
    public void Pictures_are_saved_with_the_date_in_their_names()
    {
        var message = computer.World.Gallery.SaveAndDescribe(Art.Emoji("whale"), "新用户引导图");
        Assert.Equal("已存到“图片”", message);
        var pictures = Directory.GetFiles(Path.Combine(computer.World.Folder, "Pictures"));
        var picture = Assert.Single(pictures);
        Assert.StartsWith("新用户引导图_20260601_", Path.GetFileName(picture));
        // Each PNG file has these letters after its first byte.
        Assert.Equal("PNG"u8, File.ReadAllBytes(picture).AsSpan(1, 3));
    }

    [Fact]
    public void Temporary_files_are_deleted_when_the_family_accepts_the_privacy_policy()
    {
        var temporaryFile = Path.Combine(computer.World.Folder, "half.tmp");
        File.WriteAllText(temporaryFile, "");
        computer.Home.OnPrivacyConsentGranted();
        Assert.False(File.Exists(temporaryFile));
    }
}
