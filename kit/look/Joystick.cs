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
        var pulled = isHeld ? (Node.Get<Box>()!.FromScreen(Input.Pointer) - Area.Middle) / Reach : Steering.Arrows(Input);
        Direction = Steering.Limit(pulled);
    }

    protected override void Draw(Painter painter)
    {
        var radius = Area.Size.X / 2;
        // As light as the knob, which would flash in a hasty hand.
        painter.Plate(Area, radius, Theme.White.WithAlpha(0.85f));
        painter.Rim(Area, radius, 8, Theme.Night.WithAlpha(0.35f));
        SliderLook.Knob(painter, Area.Middle + Direction * Reach, radius * 0.42f, Theme.Blue);
    }

    float Reach => Area.Size.X * 0.29f;
}
