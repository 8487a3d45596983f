namespace Whale.Jumps.ColourJump;

/// <summary>Moves an animal from the side of the screen to the middle, and then back more slowly.</summary>
public sealed class ObstacleMovement : Mover
{
    public const float startX = 5;

    /// <summary>The animal returns to the side of the screen at this fraction of its usual speed.</summary>
    const float ReturnSpeedFraction = 0.6f;

    bool movingToZero = true;

    protected override void OnUpdate()
    {
        var x = Node.LocalPosition2D.X + (movingToZero ? -1 : ReturnSpeedFraction) * Speed * Time.Delta;
        Node.LocalPosition2D = new(x, 0);
        if (x is <= 0 or >= startX) movingToZero = x > 0;
    }
}
