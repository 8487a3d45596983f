namespace Whale.Media.VideoPlayer;

/// <param name="embedCode">URL of the episode's page, or the "iframe" code with which other sites can embed it.</param>
public sealed record BfEpisodeData(string episodeName, string embedCode);
