namespace Whale.Kit;

/// <summary>Draws a slider: a track with a thick knob.</summary>
sealed class SliderLook : Drawable
{
    const float TrackHeight = 24;
    const float TrackRadius = TrackHeight / 2;

    public required Slider Slider { get; init; }

    protected override void OnCreate() => Slider.Pressed.Add(() => Sound.PlayInterface(Sounds.Click));

    protected override void Draw(Painter painter)
    {
        var color = Slider.IsUsable ? Theme.Blue : Theme.Grey;
        var track = Rect.Around(Area.Center, new(Area.Size.X, TrackHeight));
        var knobRadius = Area.Size.Y / 2;
        var knobX = Area.Min.X + knobRadius + (Area.Size.X - knobRadius * 2) * Slider.Fraction;
        painter.RoundedRect(track, TrackRadius, Theme.Mist);
        painter.RoundedRect(new Rect(track.Min, new(knobX, track.Max.Y)), TrackRadius, color);
        DrawKnob(painter, new(knobX, Area.Center.Y), Slider.IsHeld ? knobRadius * 1.1f : knobRadius, color);
    }

    internal static void DrawKnob(Painter painter, Vector2 at, float radius, Color rim)
    {
        var disc = Rect.Around(at, new(radius * 2));
        painter.Shadow(disc.Moved(new(0, -6)), radius, 12, Theme.Ink.WithAlpha(0.25f));
        painter.RoundedRect(disc, radius, Theme.White);
        painter.RoundedOutline(disc, radius, 7, rim);
    }
}
