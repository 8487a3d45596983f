namespace Whale.Shooters.PlaneWar;

/// <summary>
/// Moves the plane towards the finger, or with the arrow keys. A second finger holds the plane in place, unless the first one is only a
/// resting hand.
/// </summary>
public sealed class PlayerMoving : Component
{
    /// <summary>Top speed when the plane follows the finger, in units per second.</summary>
    const float FingerSpeed = 30;

    /// <summary>Seconds by which the plane lags behind the finger. Without this lag, a plane that the child shakes would flash.</summary>
    const float Lag = 0.15f;

    /// <summary>Speed with the arrow keys, in units per second.</summary>
    const float KeySpeed = 9;

    /// <summary>
    /// Highest vertical position of the plane. Enemies fly higher, so a child who touches one makes the plane shoot it from below, and can
    /// still dodge its shots.
    /// </summary>
    const float MaxY = -3;

    /// <summary>Position of the plane at the start of a round.</summary>
    public static readonly Vector2 Home = new(0, -3.4f);

    /// <summary>Velocity of the plane while it follows the finger.</summary>
    Vector3 velocity;

    protected override void OnUpdate()
    {
        // The plane can't follow two fingers at once, so it stays where it is.
        if (Input.FurtherFingers.Count > 0) return;
        if (Input.IsPointerHeld) FollowFinger();
        else FollowArrowKeys();
        this.KeepInView();
        var position = Node.Position2D;
        Node.Position2D = position with { Y = MathF.Min(position.Y, MaxY) };
    }

    void FollowFinger()
    {
        var finger = new Vector3(World.Pointer.PositionInWorld, 0);
        Node.Position = Glide.SmoothDamp(finger, Node.Position, ref velocity, Lag, Time.Delta, FingerSpeed);
    }

    void FollowArrowKeys()
    {
        velocity = Vector3.Zero; // The next touch begins a new flight.
        Node.Position2D += Steering.ArrowKeys(Input) * KeySpeed * Time.Delta;
    }
}
