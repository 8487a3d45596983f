using System.Numerics;

namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Flies straight on, and is gone when it has left the screen.</summary>
public sealed class Flight : Component
{
    /// <summary>From the middle; a little beyond what can be seen.</summary>
    const float End = 6;

    readonly Body2D body = new() { Moves = Moves.ByHand };

    public Vector2 Velocity
    {
        get => body.Velocity;
        set => body.Velocity = value;
    }

    protected override void OnCreate() => Node.Add(body);

    protected override void OnUpdate()
    {
        if (Node.Position2D.Y * MathF.Sign(Velocity.Y) > End) Node.Destroy();
    }
}
