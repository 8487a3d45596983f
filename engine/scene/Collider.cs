namespace Whale.Engine;

/// <summary>A shape that notices what it touches. Its node's place and scale are followed, however they change.</summary>
public abstract class Collider : Component
{
    /// <summary>A trigger notices and never pushes.</summary>
    public bool IsTrigger { get; set; }
}
