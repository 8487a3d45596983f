namespace Whale.Runners.HeroDash;

/// <summary>Some obstacles that come together, and the room around them.</summary>
public sealed class xqcObstacleGroup : Component
{
    /// <summary>How long it is, in units.</summary>
    public required float Size { get; init; }
}
