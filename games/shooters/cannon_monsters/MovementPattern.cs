namespace Whale.Shooters.CannonMonsters;

public enum MovementPattern
{
    /// <summary>To and fro.</summary>
    Simple,

    Zigzag,
    Circular,

    /// <summary>Changes its mind now and then.</summary>
    Random,
}
