namespace Whale.Kit;

/// <summary>Draws a joystick: a round base with a knob.</summary>
sealed class JoystickLook : Drawable
{
    /// <summary>Largest distance of the joystick's knob from the centre, as a fraction of the joystick's width.</summary>
    public const float MaxKnobDistance = 0.29f;

    public required Joystick Joystick { get; init; }

    protected override void Draw(Painter painter) => Draw(painter, Area, Joystick.Direction);

    /// <summary>Draws a joystick and returns the position of its knob.</summary>
    public static Vector2 Draw(Painter painter, Rect area, Vector2 direction)
    {
        var radius = area.Size.X / 2;
        var knobPosition = area.Center + direction * area.Size.X * MaxKnobDistance;
        // The base of the joystick is as light as the knob. On a darker base, the knob would flicker when it moves fast.
        painter.RoundedRect(area, radius, Theme.White.WithAlpha(0.85f));
        painter.RoundedOutline(area, radius, 8, Theme.Night.WithAlpha(0.35f));
        SliderLook.DrawKnob(painter, knobPosition, radius * 0.42f, Theme.Blue);
        return knobPosition;
    }
}
