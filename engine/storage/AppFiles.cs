namespace Whale.Engine.Storage;

/// <summary>The files in a folder next to the program: pictures, fonts, instruments and, in the published app, native libraries.</summary>
public static class AppFiles
{
    /// <summary>Name of the runtime setting that lists the files of the published app. Other builds don't have it.</summary>
    const string Packed = "PackedFiles";

    public static string PathOf(string name) => Path.Combine(AppContext.BaseDirectory, "files", name);

    /// <summary>Whether all files of the published app exist and have content. Always true for a build that isn't published.</summary>
    public static bool AreComplete => (AppContext.GetData(Packed) as string ?? "").Split('|', StringSplitOptions.RemoveEmptyEntries).All(HasContent);

    /// <summary>
    /// Returns whether a file has content. A power cut soon after a file was written can leave it empty, or full of zeros.
    /// </summary>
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
