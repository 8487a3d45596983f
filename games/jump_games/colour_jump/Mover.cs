namespace Whale.Jumps.ColourJump;

/// <summary>Moves an animal. The speed increases during the round.</summary>
public abstract class Mover : Component
{
    public float initialSpeed, maxSpeed;

    Manager? manager;

    protected float Speed => SpeedBetween(initialSpeed, maxSpeed);

    protected override void OnCreate() => manager = World.Find<Manager>()!;

    /// <summary>Returns the current speed of a movement that begins at one speed and ends at another.</summary>
    protected float SpeedBetween(float initial, float max) => float.Lerp(initial, max, manager!.SpeedFraction);
}
