using System.Numerics;

namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Flies straight on, and is gone when it has left the screen.</summary>
public sealed class Flight : Component
{
    /// <summary>In any window this is so far down that nothing is seen to vanish. Upwards only bullets fly.</summary>
    const float Bottom = -9.5f;
    const float Top = 6;

    readonly Body2D body = new() { Moves = Moves.ByHand };

    public Vector2 Velocity
    {
        get => body.Velocity;
        set => body.Velocity = value;
    }

    protected override void OnCreate() => Node.Add(body);

    protected override void OnUpdate()
    {
        var height = Node.Position2D.Y;
        if (height < Bottom || height > Top && Velocity.Y > 0) Node.Destroy();
    }
}
