namespace Whale.Jumps.FallingFloors;

/// <summary>A platform that moves from side to side and carries the panda.</summary>
public sealed class NsMovingPlatform : NsPlatform
{
    const float horizontalSpeed = 2;

    /// <summary>
    /// Distance that the platform moves to each side of its initial position. It turns back earlier at the edge of the playing field.
    /// </summary>
    const float MaxDistance = 1.2f;

    float leftBoundary, rightBoundary;
    bool movingRight = true;

    /// <summary>Upward speed in units per second. Setting it doesn't change the sideways speed.</summary>
    public override float moveSpeed
    {
        set => Body.Velocity = new(movingRight ? horizontalSpeed : -horizontalSpeed, value);
    }

    protected override void OnStart()
    {
        var startX = Node.Position2D.X;
        leftBoundary = MathF.Max(startX - MaxDistance, -NsPlatformGenerator.MaxPlatformX);
        rightBoundary = MathF.Min(startX + MaxDistance, NsPlatformGenerator.MaxPlatformX);
    }

    protected override void OnUpdate()
    {
        var x = Node.Position2D.X;
        var isAtBoundary = movingRight ? x >= rightBoundary : x <= leftBoundary;
        if (!isAtBoundary) return;
        movingRight = !movingRight;
        // Setting the upward speed again also sets the new horizontal speed.
        moveSpeed = Body.Velocity.Y;
    }
}
