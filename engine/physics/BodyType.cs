namespace Whale.Engine;

/// <summary>Selects what moves a body: the physics engine or the game's code.</summary>
public enum BodyType
{
    /// <summary>Physics moves the body, according to its velocity, gravity and collisions.</summary>
    Dynamic,

    /// <summary>
    /// The game moves the body by setting its velocity or the position of its node. The body pushes others but is never pushed.
    /// </summary>
    Kinematic,
}
