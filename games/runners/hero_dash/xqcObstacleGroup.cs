namespace Whale.Runners.HeroDash;

/// <summary>A group of obstacles with free space around them.</summary>
public sealed class xqcObstacleGroup : Component
{
    /// <summary>Length of this group of obstacles, including the free space before and after it.</summary>
    public required float Size { get; init; }
}
