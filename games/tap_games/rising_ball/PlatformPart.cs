namespace Whale.TapGames.RisingBall;

public enum PlatformPart
{
    Gap,

    /// <summary>A harmless part, on which the ball bounces.</summary>
    Bar,

    /// <summary>A red part with spikes, which ends the round.</summary>
    Red,
}
