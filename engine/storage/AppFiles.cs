namespace Whale.Engine.Storage;

/// <summary>
/// The files in a folder next to the program: pictures, fonts, the sounds of musical instruments and, in the published app, native
/// libraries.
/// </summary>
public static class AppFiles
{
    /// <summary>
    /// Name of the runtime setting that lists the files of the published app, relative to the program. Other builds don't have it.
    /// </summary>
    const string FileListSetting = "PackedFiles";

    /// <summary>Whether all files of the published app exist and have content. Always true for a build that isn't published.</summary>
    public static bool AreComplete
    {
        get
        {
            var fileList = AppContext.GetData(FileListSetting) as string ?? "";
            return fileList.Split('|', StringSplitOptions.RemoveEmptyEntries).All(HasContent);
        }
    }

    public static string PathOf(string name) => Path.Combine(AppContext.BaseDirectory, "files", name);

    /// <summary>
    /// Returns whether a file has content. A power cut soon after a file was written can leave it empty, or full of zeros.
    /// </summary>
    /// <param name="pathFromProgram">Path relative to the program, including the folder.</param>
    static bool HasContent(string pathFromProgram)
    {
        try
        {
            using var handle = File.OpenHandle(Path.Combine(AppContext.BaseDirectory, pathFromProgram));
            Span<byte> buffer = stackalloc byte[16];
            var length = RandomAccess.Read(handle, buffer, fileOffset: 0);
            var firstBytes = buffer[..length];
            return firstBytes.ContainsAnyExcept((byte)0);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
