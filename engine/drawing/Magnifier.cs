namespace Whale.Engine;

/// <summary>
/// Shows a copy of another node and its children on this node. A larger <see cref="Node.Zoom"/> on this node magnifies the copy.
/// </summary>
public sealed class Magnifier : Component
{
    public required Node Target { get; init; }
}
