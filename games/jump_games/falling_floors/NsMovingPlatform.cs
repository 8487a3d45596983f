namespace Whale.Jumps.FallingFloors;

/// <summary>A platform that moves from side to side and carries the panda.</summary>
public sealed class NsMovingPlatform : NsPlatform
{
    const float horizontalSpeed = 2;

    /// <summary>
    /// Distance that the platform moves to each side of its initial position. It turns back earlier at the edge of the playing field.
    /// </summary>
    const float Travel = 1.2f;

    float leftBoundary, rightBoundary;
    bool movingRight = true;

    public override float moveSpeed
    {
        set => Body.Velocity = new(movingRight ? horizontalSpeed : -horizontalSpeed, value);
    }

    protected override void OnStart()
    {
        leftBoundary = MathF.Max(Node.Position2D.X - Travel, -NsPlatformGenerator.Reach);
        rightBoundary = MathF.Min(Node.Position2D.X + Travel, NsPlatformGenerator.Reach);
    }

    protected override void OnUpdate()
    {
        if (movingRight ? Node.Position2D.X < rightBoundary : Node.Position2D.X > leftBoundary) return;
        movingRight = !movingRight;
        moveSpeed = Body.Velocity.Y;
    }
}
