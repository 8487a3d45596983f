namespace Whale.Engine;

/// <summary>What moves a body.</summary>
public enum BodyType
{
    /// <summary>Its velocity, gravity, and what pushes it.</summary>
    Dynamic,

    /// <summary>The game, by writing its node's place or its velocity. It pushes and is never pushed.</summary>
    Kinematic,
}
