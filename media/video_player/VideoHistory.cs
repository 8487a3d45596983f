namespace Whale.Media.VideoPlayer;

/// <summary>A film in the history. It is stored as JSON, so its properties must keep their names.</summary>
/// <param name="playTime">Local time, such as "2026-01-02 03:04".</param>
public sealed record VideoHistory(string videoPath, string videoName, string playTime);
