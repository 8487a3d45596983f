namespace Whale.Shooters.CannonMonsters;

public enum MovementPattern
{
    /// <summary>Moves back and forth.</summary>
    Simple,

    Zigzag,
    Circular,

    /// <summary>Changes its direction at random times.</summary>
    Random,
}
