using Whale.Engine.Storage;

namespace Whale.Tests.Engine;

public sealed class AtomicFileTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-files-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_failed_write_leaves_no_temporary_file()
    {
        var path = Path.Combine(folder, "secrets");
        Directory.CreateDirectory(path); // can't be replaced by a file
        Assert.ThrowsAny<SystemException>(() => AtomicFile.Write(path, "new"u8));
        Assert.Equal([path], Directory.GetFileSystemEntries(folder));
    }

    /// <summary>Only Windows refuses to replace an open file, so this test can't fail elsewhere.</summary>
    [Fact]
    public async Task A_file_is_replaced_as_soon_as_a_virus_scanner_has_read_it()
    {
        var path = Path.Combine(folder, "secrets");
        AtomicFile.Write(path, "old"u8);
        var scanner = File.OpenRead(path);
        var end = Task.Delay(100).ContinueWith(_ => scanner.Dispose());
        AtomicFile.Write(path, "new"u8);
        await end;
        Assert.Equal("new", File.ReadAllText(path));
    }
}
