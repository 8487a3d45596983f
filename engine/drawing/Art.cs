using System.Numerics;

namespace Whale.Engine;

/// <summary>A picture that can be drawn at any size: it is painted into a texture for the size at which it is shown.</summary>
public sealed class Art
{
    /// <summary>Width by height; only the proportion counts.</summary>
    public Vector2 Size { get; init; } = Vector2.One;
}
