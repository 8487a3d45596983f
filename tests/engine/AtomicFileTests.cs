using Whale.Engine.Storage;

namespace Whale.Tests.Engine;

public sealed class AtomicFileTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-files-").FullName;

    string FilePath => Path.Combine(folder, "secrets");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_failed_write_leaves_no_temporary_file()
    {
        Directory.CreateDirectory(FilePath); // can't be replaced by a file
        // An IOException or an UnauthorizedAccessException, depending on the operating system.
        Assert.ThrowsAny<SystemException>(() => AtomicFile.Write(FilePath, "new"u8));
        Assert.Equal([FilePath], Directory.GetFileSystemEntries(folder));
    }

    /// <summary>Only Windows refuses to replace an open file, so this test can't fail elsewhere.</summary>
    [Fact]
    public async Task A_file_is_replaced_as_soon_as_a_virus_scanner_has_read_it()
    {
        AtomicFile.Write(FilePath, "old"u8);
        var scannedFile = File.OpenRead(FilePath);
        var endOfScan = Task.Delay(100).ContinueWith(_ => scannedFile.Dispose());
        AtomicFile.Write(FilePath, "new"u8);
        await endOfScan;
        Assert.Equal("new", File.ReadAllText(FilePath));
    }
}
