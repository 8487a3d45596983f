namespace Whale.Media.VideoPlayer;

/// <param name="embedCode">Address of the episode's page, or the "iframe" code with which a site lets others embed it.</param>
public sealed record BfEpisodeData(string episodeName, string embedCode);
