namespace Whale.TapGames.RisingBall;

public enum PlatformPart
{
    Gap,

    /// <summary>A part on which the ball bounces.</summary>
    Harmless,

    /// <summary>A red part with spikes, which ends the round.</summary>
    Red,
}
