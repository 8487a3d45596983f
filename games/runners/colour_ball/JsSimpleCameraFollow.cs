namespace Whale.Runners.ColourBall;

/// <summary>Keeps the camera behind and above the ball, in the middle of the track.</summary>
public sealed class JsSimpleCameraFollow : Component
{
    public Vector3 offset = new(0, 5, -7);
    public float rotationX = 20;
    public bool limitHorizontal = true;
    public float maxHorizontalDistance = 5;

    Node? target;

    public bool IsFollowingTarget => target;
    public float GetDistanceToTarget() => target ? Vector3.Distance(Node.Position, target.Position) : float.MaxValue;

    public void SetTarget(Node? ball)
    {
        target = ball;
        Follow();
    }

    /// <summary>Stands right behind the ball, also when that is on another lane.</summary>
    public void ResetCameraPosition()
    {
        if (!target) return;
        Follow();
        var aside = limitHorizontal ? Math.Clamp(offset.X, -maxHorizontalDistance, maxHorizontalDistance) : offset.X;
        Node.Position = Node.Position with { X = target.Position.X + aside };
    }

    protected override void OnStart() => FindTarget();

    protected override void OnLateUpdate()
    {
        if (!target) FindTarget();
        else Follow();
    }

    void FindTarget() => SetTarget(World.FindTagged("Player"));

    void Follow()
    {
        if (!target) return;
        var ball = target.Position;
        Node.Position = new(offset.X, ball.Y + offset.Y, ball.Z + offset.Z);
        Node.Rotation = Angles.Turn(rotationX, 0, 0);
    }
}
