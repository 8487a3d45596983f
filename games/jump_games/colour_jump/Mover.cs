namespace Whale.Jumps.ColourJump;

/// <summary>Moves an animal, faster and faster in the course of a round.</summary>
public abstract class Mover : Component
{
    public float initialSpeed, maxSpeed;

    Manager? manager;

    protected float Speed => float.Lerp(initialSpeed, maxSpeed, manager!.Difficulty);

    protected override void OnCreate() => manager = World.Find<Manager>()!;
}
