namespace Whale.Runners.HillBike;

/// <summary>Follows the bike with the camera, and looks ahead while the bike drives forward.</summary>
public sealed class phCameraFollow : Component
{
    const float lookAheadDistance = 2.8f;
    const float minY = -5;
    const float maxY = 15;

    public required Node target;
    public Vector3 offset = new(-8, 3, -10);
    public float followSpeed = 2;

    Vector3 velocity;

    Vector3 Goal
    {
        get
        {
            var goal = target.Position + offset;
            return goal with { Y = Math.Clamp(goal.Y, minY, maxY) };
        }
    }

    /// <summary>Follows another node from now on, and moves the camera there immediately.</summary>
    public void SetTarget(Node node)
    {
        target = node;
        (Node.Position, velocity) = (Goal, Vector3.Zero);
    }

    protected override void OnLateUpdate()
    {
        var isDriving = target.Get<Body2D>() is { Velocity.X: > 0.1f };
        var goal = isDriving ? Goal + new Vector3(lookAheadDistance, 0, 0) : Goal;
        Node.Position = Glide.SmoothDamp(goal, Node.Position, ref velocity, 1 / followSpeed, Time.Delta);
    }
}
