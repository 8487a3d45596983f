namespace Whale.Kit;

/// <summary>Lets a camera go with a thing, a moment behind it.</summary>
public sealed class Follower : Component
{
    Vector3 velocity;

    /// <summary>Another one is looked at on the spot.</summary>
    public required Node Target
    {
        get;
        set
        {
            field = value;
            if (Node) JumpThere();
        }
    }

    /// <summary>From the thing to the camera.</summary>
    public Vector3 Offset { get; set; }

    /// <summary>About the seconds by which it lags behind.</summary>
    public float Lag { get; set; } = 0.3f;

    /// <summary>In a flat world: what the camera shows nothing beside, where it is larger than the screen.</summary>
    public Rect? Room { get; set; }

    /// <summary>For a new round, which begins somewhere else.</summary>
    public void JumpThere() => (Node.Position, velocity) = (Goal, default);

    protected override void OnStart() => JumpThere();

    protected override void OnLateUpdate()
    {
        if (Target) Node.Position = Glide.SmoothDamp(Goal, Node.Position, ref velocity, Lag, Time.Delta);
    }

    Vector3 Goal
    {
        get
        {
            var goal = Target.Position + Offset;
            if (Room is not { } room || Node.Get<Camera>() is not { } camera) return goal;
            var seen = Screen.Size / Screen.Size.Y * camera.HalfHeight;
            var spare = Vector2.Max(room.Size / 2 - seen, default);
            return new(Vector2.Clamp(goal.XY(), room.Center - spare, room.Center + spare), goal.Z);
        }
    }
}
