namespace Whale.TapGames.RisingBall;

/// <summary>Rotates the tower with the finger, or with the arrow keys.</summary>
public sealed class Rotate : Component
{
    /// <summary>Degrees per screen point.</summary>
    public const float sensitivity = 0.2f;

    /// <summary>Degrees per second.</summary>
    public const float KeySpeed = 90;

    /// <summary>
    /// Rotates the tower so that its front follows a sideways drag. A drag up rotates it like a drag to the right, and a drag down like one to
    /// the left.
    /// </summary>
    protected override void OnUpdate()
    {
        var distance = Steering.ArrowKeys(Input).X * KeySpeed * Time.Delta;
        if (World.Pointer.IsHeldInWorld) distance += (Input.PointerDelta.X + Input.PointerDelta.Y) * sensitivity;
        Turned -= distance;
        Node.LocalRotation = Angles.FromEuler(0, Turned, 0);
    }

    /// <summary>Rotation of the tower in degrees.</summary>
    public float Turned { get; private set; }

    public void Reset() => (Turned, IsEnabled) = (0, false);
}
