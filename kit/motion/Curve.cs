namespace Whale.Kit;

/// <summary>
/// A smooth curve through some points. If the first and the last point are the same, the curve is closed and has no corner there.
/// </summary>
public sealed class Curve
{
    readonly Vector2[] points;

    public Curve(params ReadOnlySpan<Vector2> through)
    {
        if (through.Length < 2) throw new ArgumentException("A curve needs at least two points.");
        var isClosed = Vector2.Distance(through[0], through[^1]) < 1e-5f;
        points =
        [
            isClosed ? through[^2] : through[0] * 2 - through[1],
            .. through,
            isClosed ? through[1] : through[^1] * 2 - through[^2],
        ];
    }

    /// <summary>
    /// Returns the position at a fraction of the curve, from 0 to 1. Each section between two points takes up the same fraction, whatever
    /// its length.
    /// </summary>
    public Vector2 At(float fraction)
    {
        var (from, t) = Part(fraction);
        var (a, b, c, d) = (points[from], points[from + 1], points[from + 2], points[from + 3]);
        return b + t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * b - a - 3 * c + d))) / 2;
    }

    /// <summary>Returns the angle of the curve's tangent in degrees, at a fraction of the curve from 0 to 1.</summary>
    public float AngleAt(float fraction)
    {
        var direction = At(MathF.Min(fraction + Step, 1)) - At(MathF.Min(fraction, 1 - Step));
        return Angles.FromDirection(direction);
    }

    const float Step = 0.001f;

    (int From, float Fraction) Part(float fraction)
    {
        var parts = Math.Clamp(fraction, 0, 1) * (points.Length - 3);
        var from = Math.Min((int)parts, points.Length - 4);
        return (from, parts - from);
    }
}
