namespace Whale.Media.PictureBooks;

/// <summary>A film that tells the story of a picture book.</summary>
/// <param name="videoId">Name on the server and in the cache. It contains only letters, digits, "_" and "-".</param>
/// <param name="serverFileName">Name of the file to request from the server.</param>
public sealed record HbVideoData(string videoId, string serverFileName)
{
    public string videoId { get; } = IsValidId(videoId)
        ? videoId
        : throw new ArgumentException($"The video ID \"{videoId}\" can't be a file name. Use only letters, digits, \"_\" and \"-\".");

    static bool IsValidId(string id) => id != "" && id.All(character => char.IsAsciiLetterOrDigit(character) || character is '_' or '-');

    public string GetCacheFileName() => videoId + ".mp4";
}
