namespace Whale.Jumps.ColourJump;

/// <summary>An animal that moves from the side to the middle, and back more slowly.</summary>
public sealed class ObstacleMovement : Mover
{
    public const float startX = 5;

    /// <summary>Speed at which the animal returns to the side, as a fraction of its usual speed.</summary>
    const float ReturnSpeedFraction = 0.6f;

    bool movingToZero = true;

    protected override void OnUpdate()
    {
        var x = Node.LocalPosition2D.X + (movingToZero ? -1 : ReturnSpeedFraction) * Speed * Time.Delta;
        Node.LocalPosition2D = new(x, 0);
        if (x is <= 0 or >= startX) movingToZero = x > 0;
    }
}
