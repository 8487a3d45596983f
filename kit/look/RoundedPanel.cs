namespace Whale.Kit;

/// <summary>A rectangle with rounded corners, for example the background of a card.</summary>
public sealed class RoundedPanel : Drawable
{
    const float Blur = 26;

    public Color Color { get; set; } = Theme.White;
    public float Radius { get; set; } = Theme.Radius;
    public bool HasShadow { get; init; }

    protected override void Draw(Painter painter)
    {
        if (HasShadow) painter.Shadow(Area.Moved(new Vector2(0, -12)), Radius, Blur, Theme.Ink.WithAlpha(0.22f), isCovered: Color.A >= 1);
        painter.RoundedRect(Area, Radius, Color);
    }
}
