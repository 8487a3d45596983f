namespace Whale.Jumps.ColourJump;

/// <summary>Moves an animal from the side of the screen to the middle, and then back more slowly.</summary>
public sealed class ObstacleMovement : Mover
{
    /// <summary>Horizontal distance between the middle of the screen and the animal's first position.</summary>
    public float startX = 5;

    // Speeds on the way back to the side of the screen.
    public float initialReturnSpeed = 0.6f;
    public float maxReturnSpeed = 1.56f;

    bool movingToZero = true;

    protected override void OnUpdate()
    {
        var velocity = movingToZero ? -Speed : SpeedBetween(initialReturnSpeed, maxReturnSpeed);
        var x = Node.LocalPosition2D.X + velocity * Time.Delta;
        Node.LocalPosition2D = new(x, 0);
        if (x <= 0) movingToZero = false;
        if (x >= startX) movingToZero = true;
    }
}
