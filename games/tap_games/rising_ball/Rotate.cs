namespace Whale.TapGames.RisingBall;

/// <summary>Rotates the tower with the finger, or with the arrow keys.</summary>
public sealed class Rotate : Component
{
    /// <summary>Degrees per second.</summary>
    public const float KeySpeed = 90;

    /// <summary>
    /// Rate at which the tower follows the finger, per second. It lags behind by a tenth of a second, because it would flash if it followed a
    /// shaking finger exactly. It follows the arrow keys at once.
    /// </summary>
    const float FollowRate = 10;

    /// <summary>Degrees per screen point. At 0.4, the tower would flash if a child shook their finger. At 0.3, it doesn't.</summary>
    public float sensitivity = 0.2f;

    /// <summary>Degrees by which the tower still has to rotate to the right until it has caught up with the finger.</summary>
    float degreesBehindFinger;

    /// <summary>Degrees by which the tower is rotated to the right. Negative for a rotation to the left.</summary>
    public float Angle { get; private set; }

    /// <summary>Turns the tower back to its initial position. It stays there until the next round enables this component.</summary>
    public void Reset()
    {
        degreesBehindFinger = 0;
        Angle = 0;
        Node.LocalRotation = Quaternion.Identity;
        IsEnabled = false;
    }

    /// <summary>
    /// Rotates the tower so that its front follows a sideways drag. By design, the child can also drag up and down: up counts as right, and
    /// down as left.
    /// </summary>
    protected override void OnUpdate()
    {
        if (World.Pointer.IsHeldInWorld)
        {
            var dragOffset = Input.PointerDelta.X + Input.PointerDelta.Y;
            degreesBehindFinger += dragOffset * sensitivity;
        }
        var degreesByFinger = degreesBehindFinger * Smoothing.Fraction(FollowRate, Time.Delta);
        degreesBehindFinger -= degreesByFinger;
        var degreesByKeys = Steering.ArrowKeys(Input).X * KeySpeed * Time.Delta;
        Angle += degreesByFinger + degreesByKeys;
        // A positive rotation around the vertical axis would move the front of the tower to the left.
        Node.LocalRotation = Angles.FromEuler(0, -Angle, 0);
    }
}
