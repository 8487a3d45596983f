namespace Whale.Shooters.PlaneWar;

/// <summary>
/// Moves the plane towards the finger, or with the arrow keys. A second finger holds the plane in place, unless the first one is only a
/// resting hand.
/// </summary>
public sealed class PlayerMoving : Component
{
    /// <summary>Top speed when the plane follows the finger, in units per second.</summary>
    const float FingerSpeed = 30;

    /// <summary>Speed with the arrow keys, in units per second.</summary>
    const float KeySpeed = 9;

    /// <summary>
    /// Highest vertical position of the plane. Most enemies fly higher, so a child who touches one makes the plane shoot it from below.
    /// </summary>
    const float MaxY = -2;

    /// <summary>Position of the plane at the start of a round.</summary>
    public static readonly Vector2 Home = new(0, -3.4f);

    protected override void OnUpdate()
    {
        var isHeldInPlace = Input.FurtherFingers.Count > 0;
        if (isHeldInPlace) return;
        if (Input.IsPointerHeld) Node.Position2D += OffsetToFinger();
        else Node.Position2D += Steering.ArrowKeys(Input) * KeySpeed * Time.Delta;
        this.KeepInView();
        var position = Node.Position2D;
        Node.Position2D = position with { Y = MathF.Min(position.Y, MaxY) };
    }

    /// <summary>Returns the offset to the finger, or as much of it as the plane can fly in one frame.</summary>
    Vector2 OffsetToFinger()
    {
        var offset = World.Pointer.PositionInWorld - Node.Position2D;
        var maxDistance = FingerSpeed * Time.Delta;
        return offset.Length() <= maxDistance ? offset : Vector2.Normalize(offset) * maxDistance;
    }
}
