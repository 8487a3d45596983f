namespace Whale.Jumps.FallingFloors;

/// <summary>A platform that moves from side to side and carries the panda.</summary>
public sealed class NsMovingPlatform : NsPlatform
{
    /// <summary>
    /// Distance that the platform moves to each side of its initial position. It turns back earlier at the edge of the playing field.
    /// </summary>
    const float MaxDistance = 1.2f;

    /// <summary>Units per second.</summary>
    public float horizontalSpeed = 2;

    public bool startMovingRight = true;

    float leftBoundary, rightBoundary;
    bool movingRight;

    protected override float HorizontalVelocity => movingRight ? horizontalSpeed : -horizontalSpeed;

    public override float MeanX => (leftBoundary + rightBoundary) / 2;

    protected override void OnCreate() => movingRight = startMovingRight;

    protected override void OnStart()
    {
        var generator = Node.GetInParents<NsPlatformGenerator>()!;
        var startX = Node.Position2D.X;
        leftBoundary = MathF.Max(startX - MaxDistance, generator.leftBoundary);
        rightBoundary = MathF.Min(startX + MaxDistance, generator.rightBoundary);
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
