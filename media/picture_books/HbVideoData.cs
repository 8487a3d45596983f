namespace Whale.Media.PictureBooks;

/// <summary>A picture book's film.</summary>
/// <param name="videoId">Its name on the server and in the cache, of letters, digits, "_" and "-" alone.</param>
/// <param name="serverFileName">The file for which the server is asked.</param>
public sealed record HbVideoData(string videoId, string serverFileName)
{
    public string videoId { get; } = videoId != "" && videoId.All(character => char.IsAsciiLetterOrDigit(character) || character is '_' or '-')
        ? videoId
        : throw new ArgumentException($"\"{videoId}\" can't be a file's name.");

    public string GetCacheFileName() => videoId + ".mp4";
}
