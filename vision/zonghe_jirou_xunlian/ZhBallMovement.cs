using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Glides from point to point: it slows down before each, and sweeps on to the next.</summary>
public sealed class ZhBallMovement : MovingBall
{
    /// <summary>Units a second, at the most.</summary>
    public float moveSpeed = 2;

    /// <summary>Seconds by which the ball lags behind.</summary>
    const float smoothTime = 0.1f;

    /// <summary>Units from a point, from where on it counts as reached.</summary>
    const float distanceThreshold = 0.1f;

    public Vector2[] pathPoints = Circle(radius: 3);

    int currentTargetIndex;
    Vector3 velocity;

    /// <summary>Sixteen points, counter-clockwise from the right.</summary>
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

    /// <summary>After a rest the ball sets off gently from where it is.</summary>
    public override void StopMovement()
    {
        base.StopMovement();
        velocity = default;
    }

    protected override void OnStart()
    {
        Node.Position2D = pathPoints[0];
        HeadForNext();
    }

    protected override void Move()
    {
        var target = new Vector3(pathPoints[currentTargetIndex], 0);
        Node.Position = Glide.SmoothDamp(target, Node.Position, ref velocity, smoothTime, Time.Delta, moveSpeed);
        if (Vector3.Distance(Node.Position, target) < distanceThreshold) HeadForNext();
    }

    void HeadForNext() => currentTargetIndex = (currentTargetIndex + 1) % pathPoints.Length;
}
