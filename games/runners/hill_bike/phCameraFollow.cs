namespace Whale.Runners.HillBike;

/// <summary>Follows the bike with the camera, and looks ahead while the bike drives forward.</summary>
public sealed class phCameraFollow : Component
{
    /// <summary>Distance by which the camera moves ahead of the bike while the bike drives forward.</summary>
    public float lookAheadDistance = 2.8f;

    // Range of the height at which the camera stays.
    public float minY = -5;
    public float maxY = 15;

    public required Node target;

    /// <summary>Offset from the target to the camera.</summary>
    public required Vector3 offset;

    /// <summary>The higher this value, the closer the camera follows its target.</summary>
    public required float followSpeed;

    Vector3 velocity;

    Vector3 GoalPosition
    {
        get
        {
            var position = target.Position + offset;
            return position with { Y = Math.Clamp(position.Y, minY, maxY) };
        }
    }

    /// <summary>Follows another node from now on, and moves the camera there immediately.</summary>
    public void SetTarget(Node node)
    {
        target = node;
        Node.Position = GoalPosition;
        velocity = Vector3.Zero;
    }

    protected override void OnLateUpdate()
    {
        var isDriving = target.Get<Body2D>() is { Velocity.X: > 0.1f };
        var lookAhead = isDriving ? new Vector3(lookAheadDistance, 0, 0) : Vector3.Zero;
        var goal = GoalPosition + lookAhead;
        Node.Position = Glide.SmoothDamp(goal, position: Node.Position, ref velocity, 1 / followSpeed, Time.Delta);
    }
}
