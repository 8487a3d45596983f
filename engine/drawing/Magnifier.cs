namespace Whale.Engine;

/// <summary>
/// Shows another node and all below it once more. What has some place below that node is seen at the same place below this one,
/// so that a larger <see cref="Node.Zoom"/> here makes it a magnifying glass.
/// </summary>
public sealed class Magnifier : Component
{
    public required Node Shown { get; init; }
}
