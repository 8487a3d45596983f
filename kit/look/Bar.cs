namespace Whale.Kit;

/// <summary>A progress bar, from empty (0) to full (1).</summary>
public sealed class Bar : Drawable
{
    const float Quickness = 12;

    float shown = -1;

    public float Fraction { get; set; }
    public Color Color { get; set; } = Theme.Green;

    protected override void OnUpdate() =>
        shown = shown < 0 ? Fraction : shown + (Fraction - shown) * MathF.Min(1, Time.RealDelta * Quickness);

    protected override void Draw(Painter painter)
    {
        var (area, radius) = (Area, Area.Size.Y / 2);
        painter.RoundedRect(area.Grown(6), radius + 6, Theme.White);
        painter.RoundedRect(area, radius, Theme.Mist);
        var width = area.Size.X * Math.Clamp(shown, 0, 1);
        if (width < 1) return;
        var full = new Rect(area.Min, new(area.Min.X + MathF.Max(width, area.Size.Y), area.Max.Y));
        painter.RoundedRect(full, radius, Color);
        ButtonLook.Shine(painter, full, radius);
    }
}
