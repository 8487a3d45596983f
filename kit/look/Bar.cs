namespace Whale.Kit;

/// <summary>A progress bar, from empty (0) to full (1).</summary>
public sealed class Bar : Drawable
{
    /// <summary>The higher this number, the faster the bar grows and shrinks.</summary>
    const float Quickness = 12;

    /// <summary>
    /// The fraction that the bar shows, which follows <see cref="Fraction"/> smoothly. Null until the bar is first shown.
    /// </summary>
    float? shownFraction;

    /// <summary>How full the bar is, from 0 to 1.</summary>
    public float Fraction { get; set; }

    public Color Color { get; set; } = Theme.Green;

    protected override void OnUpdate()
    {
        var previousFraction = shownFraction ?? Fraction;
        var missingFraction = Fraction - previousFraction;
        shownFraction = previousFraction + missingFraction * Smoothing.Fraction(Quickness, Time.RealDelta);
    }

    protected override void Draw(Painter painter)
    {
        var radius = Area.Size.Y / 2;
        painter.RoundedRect(Area.Grown(6), radius + 6, Theme.White);
        painter.RoundedRect(Area, radius, Theme.Mist);

        var filledWidth = Area.Size.X * Math.Clamp(shownFraction ?? 0, 0, 1);
        if (filledWidth < 1) return;
        // If the bar is almost empty, the filled part is a dot. Its size shrinks to 0 with the fraction.
        var filledHeight = MathF.Min(filledWidth, Area.Size.Y);
        var filledCenter = new Vector2(Area.Min.X + filledWidth / 2, Area.Center.Y);
        var filledPart = Rect.Around(filledCenter, new(filledWidth, filledHeight));
        painter.RoundedRect(filledPart, filledHeight / 2, Color);
        ButtonLook.DrawShine(painter, filledPart, filledHeight / 2);
    }
}
