namespace Whale.Jumps.ColourJump;

/// <summary>Moves an animal from the side of the screen to the middle, and then back more slowly.</summary>
public sealed class ObstacleMovement : Mover
{
    /// <summary>Horizontal distance between the middle of the screen and the animal's first position.</summary>
    public const float startX = 5;

    /// <summary>The animal returns to the side of the screen at this fraction of its usual speed.</summary>
    const float ReturnSpeedFraction = 0.6f;

    bool movingToZero = true;

    protected override void OnUpdate()
    {
        var velocity = movingToZero ? -Speed : ReturnSpeedFraction * Speed;
        var x = Node.LocalPosition2D.X + velocity * Time.Delta;
        Node.LocalPosition2D = new(x, 0);
        if (x <= 0) movingToZero = false;
        if (x >= startX) movingToZero = true;
    }
}
