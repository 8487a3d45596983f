namespace Whale.Engine.Storage;

/// <summary>The files that lie beside the program in a folder of their own: art, letters, instruments, and the libraries of a packed app.</summary>
public static class AppFiles
{
    /// <summary>All of them, as they were packed beside the program. An app that wasn't packed has no such list.</summary>
    const string Packed = "PackedFiles";

    public static string PathOf(string name) => Path.Combine(AppContext.BaseDirectory, "files", name);

    /// <summary>Whether the packed app was unpacked whole, and nothing was lost since.</summary>
    public static bool AreComplete => (AppContext.GetData(Packed) as string ?? "").Split('|', StringSplitOptions.RemoveEmptyEntries).All(HasContent);

    /// <summary>A power cut soon after a file was written can leave it empty, or full of zeros.</summary>
    static bool HasContent(string file)
    {
        try
        {
            using var opened = File.OpenHandle(Path.Combine(AppContext.BaseDirectory, file));
            Span<byte> start = stackalloc byte[16];
            return start[..RandomAccess.Read(opened, start, 0)].ContainsAnyExcept((byte)0);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
