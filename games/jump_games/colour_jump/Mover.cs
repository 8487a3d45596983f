namespace Whale.Jumps.ColourJump;

/// <summary>Moves an animal. The speed increases during the round.</summary>
public abstract class Mover : Component
{
    public float initialSpeed, maxSpeed;

    Manager? manager;

    protected float Speed => float.Lerp(initialSpeed, maxSpeed, manager!.Difficulty);

    protected override void OnCreate() => manager = World.Find<Manager>()!;
}
