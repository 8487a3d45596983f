namespace Whale.Kit;

/// <summary>An arc that shows progress, clockwise from the top.</summary>
public sealed class Ring : Drawable
{
    const float Thickness = 18;
    const int Corners = 48;

    /// <summary>Start of the arc, as a fraction of the full circle. <see cref="EndFraction"/> is its end.</summary>
    public float StartFraction { get; set; }

    public float EndFraction { get; set; }

    /// <summary>Draws the arc in white with a dark outline, so that the arc is visible on any background.</summary>
    protected override void Draw(Painter painter)
    {
        if (StartFraction >= EndFraction) return;
        DrawArc(painter, Thickness + 10, Theme.Ink);
        DrawArc(painter, Thickness, Theme.White);
    }

    void DrawArc(Painter painter, float width, Color color)
    {
        Span<LinePoint> points = stackalloc LinePoint[Corners + 1];
        for (var i = 0; i <= Corners; i++)
        {
            var fraction = float.Lerp(StartFraction, EndFraction, (float)i / Corners);
            var angle = 90 - 360 * fraction;
            var position = Area.Center + Angles.Direction(angle) * Size.X / 2;
            points[i] = new(new(position, 0), width, color);
        }
        painter.Line(points);
    }
}
