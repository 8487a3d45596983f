namespace Whale.Kit;

/// <summary>A knob in a round field. It follows the pointer while it is pressed, or else the arrow keys, and springs back.</summary>
public sealed class Joystick : Drawable
{
    bool isHeld;

    /// <summary>Where the knob is, at most 1 from the middle.</summary>
    public Vector2 Direction { get; private set; }

    protected override void OnPointerPress() => isHeld = true;
    protected override void OnPointerRelease() => isHeld = false;
    protected override void OnDisable() => (isHeld, Direction) = (false, default);

    protected override void OnUpdate()
    {
        var pulled = isHeld ? (Node.Get<Box>()!.FromScreen(Input.Pointer) - Area.Middle) / ReachIn(Area) : Steering.Arrows(Input);
        Direction = Steering.Limit(pulled);
    }

    protected override void Draw(Painter painter) => Draw(painter, Area, Direction);

    /// <summary>Draws a joystick and returns the position of its knob.</summary>
    internal static Vector2 Draw(Painter painter, Rect area, Vector2 direction)
    {
        var (radius, knob) = (area.Size.X / 2, area.Middle + direction * ReachIn(area));
        // The field is as light as the knob, which would otherwise flash when a hasty hand moves it.
        painter.Plate(area, radius, Theme.White.WithAlpha(0.85f));
        painter.Rim(area, radius, 8, Theme.Night.WithAlpha(0.35f));
        SliderLook.Knob(painter, knob, radius * 0.42f, Theme.Blue);
        return knob;
    }

    /// <summary>Distance of a fully pulled knob from the middle.</summary>
    static float ReachIn(Rect area) => area.Size.X * 0.29f;
}
