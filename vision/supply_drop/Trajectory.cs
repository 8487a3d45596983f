namespace Whale.Vision.SupplyDrop;

/// <summary>Shows with dots how a box will fall, and with a ring where it will land.</summary>
sealed class Trajectory : Drawable
{
    const float SecondsBetweenDots = 0.05f;

    /// <summary>From here on it is clear of the planes, which nothing may lie over.</summary>
    const float FirstDot = 0.35f;

    /// <summary>Units a second at the start, and what is added to them in each second.</summary>
    public required Vector2 Velocity, Gravity;

    /// <summary>How far below the start it lands.</summary>
    public required float Height;

    protected override void Draw(Painter painter)
    {
        var landing = MathF.Sqrt(2 * Height / -Gravity.Y);
        for (var time = FirstDot; time < landing; time += SecondsBetweenDots)
            painter.Plate(Dot(time, 0.14f), 1, Theme.White.WithAlpha(0.5f));
        painter.Rim(Dot(landing, 0.7f), 1, 0.08f, Theme.White.WithAlpha(0.7f));
    }

    Rect Dot(float time, float size) => Rect.Around(Velocity * time + Gravity * time * time / 2, new(size));
}
