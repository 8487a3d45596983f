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

    /// <summary>Direction of a held arrow key that doesn't rotate the tower: 1 is right, -1 is left, and 0 is none.</summary>
    float ignoredDirection;

    /// <summary>Time from which the ignored key rotates the tower again.</summary>
    double ignoringEnd;

    /// <summary>Degrees by which the tower is rotated to the right. Negative for a rotation to the left.</summary>
    public float Angle { get; private set; }

    /// <summary>Turns the tower back to its initial position. It stays there until the next round enables this component.</summary>
    public void Reset()
    {
        degreesBehindFinger = 0;
        ignoredDirection = 0;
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
        var degreesByKeys = KeyDirection() * KeySpeed * Time.Delta;
        Angle += degreesByFinger + degreesByKeys;
        // A positive rotation around the vertical axis would move the front of the tower to the left.
        Node.LocalRotation = Angles.FromEuler(0, -Angle, 0);
    }

    /// <summary>Returns the direction of the held arrow key, or 0 if there is none or it is ignored.</summary>
    float KeyDirection()
    {
        var direction = Steering.ArrowKeys(Input).X;
        var isIgnored = direction == ignoredDirection && Time.Now < ignoringEnd;
        if (isIgnored) return 0;
        ignoredDirection = 0; // A new press counts at once.
        return direction;
    }

    /// <summary>
    /// Stops a tower that an arrow key is rotating, because the ball has fallen through a gap. A child who holds the key until they see the
    /// fall would otherwise move a red part of the next platform below the ball.
    /// </summary>
    /// <param name="seconds">After this time, the key rotates the tower again.</param>
    public void IgnoreHeldKey(float seconds)
    {
        ignoredDirection = Steering.ArrowKeys(Input).X;
        ignoringEnd = Time.Now + seconds;
    }
}
