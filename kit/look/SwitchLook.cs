namespace Whale.Kit;

/// <summary>Draws a switch. Its knob is on the right when the switch is on.</summary>
sealed class SwitchLook : Drawable
{
    const float Quickness = 20;

    float fraction = -1;

    public required Toggle Toggle { get; init; }

    protected override void OnCreate() => Toggle.Pressed.Add(() => Sound.Play(Sounds.Click));

    protected override void OnUpdate()
    {
        var goal = Toggle.IsOn ? 1 : 0;
        fraction = fraction < 0 ? goal : fraction + (goal - fraction) * MathF.Min(1, Time.RealDelta * Quickness);
    }

    protected override void Draw(Painter painter)
    {
        var (area, radius) = (Area, Area.Size.Y / 2);
        var color = Color.Lerp(Theme.Grey, Toggle.IsUsable ? Theme.Green : Theme.Mist, fraction);
        painter.RoundedRect(area, radius, color);
        SliderLook.Knob(painter, new(area.Min.X + radius + (area.Size.X - radius * 2) * fraction, area.Center.Y), radius - 8, Theme.White);
    }
}
