namespace Whale.Kit;

/// <summary>Draws a slider: a track with a thick knob.</summary>
sealed class SliderLook : Drawable
{
    const float TrackHeight = 24;

    public required Slider Slider { get; init; }

    protected override void OnCreate() => Slider.Pressed.Add(() => Sound.Play(Sounds.Click));

    protected override void Draw(Painter painter)
    {
        var (area, knob) = (Area, Area.Size.Y / 2);
        var color = Slider.IsUsable ? Theme.Blue : Theme.Grey;
        var track = new Rect(new(area.Min.X, area.Center.Y - TrackHeight / 2), new(area.Max.X, area.Center.Y + TrackHeight / 2));
        var at = new Vector2(area.Min.X + knob + (area.Size.X - knob * 2) * Slider.Fraction, area.Center.Y);
        painter.RoundedRect(track, TrackHeight, Theme.Mist);
        painter.RoundedRect(new Rect(track.Min, new(at.X, track.Max.Y)), TrackHeight, color);
        Knob(painter, at, knob * (Slider.IsPressed ? 1.1f : 1), color);
    }

    internal static void Knob(Painter painter, Vector2 at, float radius, Color rim)
    {
        var disc = Rect.Around(at, new(radius * 2));
        painter.Shadow(disc.Moved(new(0, -6)), radius, 12, Theme.Ink.WithAlpha(0.25f));
        painter.RoundedRect(disc, radius, Theme.White);
        painter.RoundedOutline(disc, radius, 7, rim);
    }
}
