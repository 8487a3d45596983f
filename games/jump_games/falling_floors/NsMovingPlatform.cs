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

    protected override float HorizontalVelocity => movingRight ? horizontalSpeed : -horizontalSpeed;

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
        Body.Velocity = new(HorizontalVelocity, moveSpeed);
    }
}
