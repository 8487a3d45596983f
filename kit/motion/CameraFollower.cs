namespace Whale.Kit;

/// <summary>Lets the camera follow a node with a short lag.</summary>
public sealed class CameraFollower : Component
{
    Vector3 velocity;

    /// <summary>The node to follow. Setting another node makes the camera jump to that node.</summary>
    public required Node Target
    {
        get;
        set
        {
            field = value;
            if (Node) JumpToTarget(); // Node is null until this component is added to the camera.
        }
    }

    /// <summary>Offset of the camera from its target.</summary>
    public Vector3 Offset { get; set; }

    /// <summary>Approximate lag of the camera behind its target, in seconds.</summary>
    public float Lag { get; set; } = 0.3f;

    /// <summary>
    /// The area of a 2D world that the camera may show. If this area is smaller than the screen, the camera stays at the area's centre.
    /// </summary>
    public Rect? Limits { get; set; }

    /// <summary>Moves the camera to its target immediately, for example when a new round begins somewhere else.</summary>
    public void JumpToTarget()
    {
        Node.Position = Goal;
        velocity = default;
    }

    protected override void OnStart() => JumpToTarget();

    protected override void OnLateUpdate()
    {
        if (Target) Node.Position = Glide.SmoothDamp(goal: Goal, position: Node.Position, ref velocity, Lag, Time.Delta);
    }

    Vector3 Goal
    {
        get
        {
            var goal = Target.Position + Offset;
            if (Limits is not { } limits || Node.Get<Camera>() is not { } camera) return goal;
            var aspectRatio = Screen.Size.X / Screen.Size.Y;
            var halfViewSize = new Vector2(aspectRatio, 1) * camera.HalfHeight;
            var maxOffset = Vector2.Max(limits.Size / 2 - halfViewSize, default);
            var position = Vector2.Clamp(goal.XY(), limits.Center - maxOffset, limits.Center + maxOffset);
            return new(position, goal.Z);
        }
    }
}
