namespace Whale.Engine;

/// <summary>A shape that notices what it touches. Its node's place and scale are followed, however they change.</summary>
public abstract class Collider : Component
{
    /// <summary>A trigger notices and never pushes.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>How far along a line of sight the shape is met, or nothing where it isn't. The pointer asks for it.</summary>
    protected internal virtual float? DistanceAlong(Ray sight) => null;
}
