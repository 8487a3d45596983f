namespace Whale.Shooters.PlaneWar;

/// <summary>Moves the plane towards the finger, or with the arrow keys. The plane stops while two fingers touch the screen.</summary>
public sealed class PlayerMoving : Component
{
    public static readonly Vector2 Home = new(0, -3.4f);

    /// <summary>Top speed when the plane follows the finger, in units per second.</summary>
    const float FingerSpeed = 30;

    /// <summary>Speed with the arrow keys, in units per second.</summary>
    const float KeySpeed = 9;

    protected override void OnUpdate()
    {
        if (Input.FurtherFingers.Count > 0) return;
        Node.Position2D += Input.IsPointerDown ? Limit(World.Pointer.ScreenToWorld(Input.PointerPosition) - Node.Position2D, FingerSpeed * Time.Delta)
            : Steering.ArrowKeys(Input) * KeySpeed * Time.Delta;
        this.KeepInView();
    }

    static Vector2 Limit(Vector2 direction, float length) => direction.Length() <= length ? direction : Vector2.Normalize(direction) * length;
}
