namespace Whale.Media.VideoPlayer;

/// <summary>A film that was chosen. The names and their order are those of the stored text.</summary>
/// <param name="playTime">Local time, such as "2026-01-02 03:04".</param>
public sealed record VideoHistory(string videoPath, string videoName, string playTime);
