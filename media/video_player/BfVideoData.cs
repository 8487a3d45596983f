namespace Whale.Media.VideoPlayer;

public sealed record BfVideoData(string categoryName, string videoName, BfEpisodeData[] episodes);
