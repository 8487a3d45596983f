namespace Whale.Kit;

/// <summary>A round field with the knob of a joystick.</summary>
sealed class JoystickLook : Drawable
{
    public required Joystick Joystick { get; init; }

    protected override void Draw(Painter painter)
    {
        var radius = Area.Size.X / 2;
        // As light as the knob, because a hasty hand would make a darker field flash.
        painter.Plate(Area, radius, Theme.White.WithAlpha(0.85f));
        painter.Rim(Area, radius, 8, Theme.Night.WithAlpha(0.35f));
        SliderLook.Knob(painter, Area.Middle + Joystick.Direction * Area.Size.X * Joystick.Reach, radius * 0.42f, Theme.Blue);
    }
}
