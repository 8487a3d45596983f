namespace Whale.Engine;

/// <summary>Draws another node and its children a second time, at this node. This node's <see cref="Node.UniformScale"/> magnifies them.</summary>
public sealed class Magnifier : Component
{
    public required Node Target { get; init; }
}
