using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Moves the ball smoothly from point to point. The ball slows down before each point.</summary>
public sealed class ZhBallMovement : MovingBall
{
    /// <summary>Approximate delay with which the ball follows its target, in seconds.</summary>
    public float smoothTime = 0.1f;

    /// <summary>Distance at which a point counts as reached, in units.</summary>
    public float distanceThreshold = 0.1f;

    /// <summary>Maximum speed in units per second.</summary>
    public float moveSpeed = 2;

    public Vector2[] pathPoints = Circle(radius: 3);

    int currentTargetIndex;
    Vector3 velocity;

    /// <summary>Returns sixteen points on a circle, counter-clockwise from the right.</summary>
    public static Vector2[] Circle(float radius)
    {
        var points = new Vector2[16];
        for (var i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / points.Length);
            points[i] = new Vector2(cos, sin) * radius;
        }
        return points;
    }

    protected override void OnStart()
    {
        Node.Position2D = pathPoints[0];
        TargetNextPoint();
    }

    void TargetNextPoint() => currentTargetIndex = (currentTargetIndex + 1) % pathPoints.Length;

    protected override void Move()
    {
        var target = new Vector3(pathPoints[currentTargetIndex], 0);
        Node.Position = Glide.SmoothDamp(goal: target, position: Node.Position, ref velocity, smoothTime, Time.Delta, moveSpeed);
        var hasReachedPoint = Vector3.Distance(Node.Position, target) < distanceThreshold;
        if (hasReachedPoint) TargetNextPoint();
    }

    /// <summary>Stops the ball and resets its velocity, so that it starts slowly when it moves again.</summary>
    public override void StopMovement()
    {
        base.StopMovement();
        velocity = default;
    }
}
