namespace Whale.Kit;

/// <summary>Draws a switch. Its knob is on the right when the switch is on.</summary>
sealed class SwitchLook : Drawable
{
    /// <summary>The higher this number, the faster the knob moves to the other side.</summary>
    const float Quickness = 20;

    /// <summary>
    /// Position of the knob, from 0 (off) to 1 (on). Null before the first update, so that the knob doesn't slide when the switch appears.
    /// </summary>
    float? knobFraction;

    public required Toggle Toggle { get; init; }

    protected override void OnCreate() => Toggle.Pressed.Add(() => Sound.PlayInterface(Sounds.Click));

    protected override void OnUpdate()
    {
        var goal = Toggle.IsOn ? 1 : 0;
        var fraction = knobFraction ?? goal;
        knobFraction = fraction + (goal - fraction) * Smoothing.Fraction(Quickness, Time.RealDelta);
    }

    protected override void Draw(Painter painter)
    {
        var fraction = knobFraction ?? 0;
        var radius = Area.Size.Y / 2;
        var onColor = Toggle.IsUsable ? Theme.Green : Theme.Mist;
        painter.RoundedRect(Area, radius, Color.Lerp(Theme.Grey, onColor, fraction));
        var knobX = Area.Min.X + radius + (Area.Size.X - radius * 2) * fraction;
        SliderLook.DrawKnob(painter, new(knobX, Area.Center.Y), radius - 8, Theme.White);
    }
}
