namespace Whale.Media.VideoPlayer;

/// <summary>One film of the history. It is stored as JSON, so its properties must keep their names.</summary>
/// <param name="playTime">Local date and time at which the film was played, such as "2026-01-02 03:04".</param>
public sealed record VideoHistory(string videoPath, string videoName, string playTime);
