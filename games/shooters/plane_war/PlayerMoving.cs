namespace Whale.Shooters.PlaneWar;

/// <summary>The plane follows the finger, or the arrow keys.</summary>
public sealed class PlayerMoving : Component
{
    public static readonly Vector2 Home = new(0, -3.4f);

    static readonly Vector2 Borders = new(9.6f, 3.8f);

    /// <summary>Units a second, after the finger and by the keys.</summary>
    const float FingerSpeed = 30, KeySpeed = 9;

    protected override void OnUpdate()
    {
        var place = Node.Position2D;
        var way = Input.IsPointerDown ? Limit(World.Pointer.ToWorld(Input.Pointer) - place, FingerSpeed * Time.Delta) : Arrows * KeySpeed * Time.Delta;
        Node.Position2D = Vector2.Clamp(place + way, -Borders, Borders);
    }

    Vector2 Arrows => new(Held(Key.Right) - Held(Key.Left), Held(Key.Up) - Held(Key.Down));

    int Held(Key key) => Input.IsHeld(key) ? 1 : 0;

    static Vector2 Limit(Vector2 way, float length) => way.Length() <= length ? way : Vector2.Normalize(way) * length;
}
