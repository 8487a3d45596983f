namespace Whale.Media.VideoPlayer;

/// <param name="embedCode">The address of its page, or the "iframe" with which a site lets others show it.</param>
public sealed record BfEpisodeData(string episodeName, string embedCode);
