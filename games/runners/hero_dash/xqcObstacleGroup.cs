namespace Whale.Runners.HeroDash;

/// <summary>A group of obstacles with free space around them.</summary>
public sealed class xqcObstacleGroup : Component
{
    /// <summary>Length of the group in units, including the free space.</summary>
    public required float Size { get; init; }
}
