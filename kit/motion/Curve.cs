namespace Whale.Kit;

/// <summary>
/// A smooth curve through some points. If the first and the last point are the same, the curve is closed and has no corner there.
/// </summary>
public sealed class Curve
{
    /// <summary>Distance between the two points from which the tangent is computed, as a fraction of the curve.</summary>
    const float TangentStep = 0.001f;

    /// <summary>The points of the curve, with one more before the first and one after the last. These two only bend the ends.</summary>
    readonly Vector2[] points;

    public Curve(params ReadOnlySpan<Vector2> through)
    {
        if (through.Length < 2) throw new ArgumentException("A curve needs at least two points.");
        var isClosed = Vector2.Distance(through[0], through[^1]) < 1e-5f;
        var pointBefore = isClosed ? through[^2] : through[0] * 2 - through[1];
        var pointAfter = isClosed ? through[1] : through[^1] * 2 - through[^2];
        points = [pointBefore, .. through, pointAfter];
    }

    /// <summary>
    /// Returns the position at a fraction of the curve, from 0 to 1. Each section between two points takes up the same fraction, whatever
    /// its length.
    /// </summary>
    public Vector2 At(float fraction)
    {
        // A Catmull-Rom spline: the curve runs from b to c, and a and d bend it.
        var (section, t) = SectionAt(fraction);
        var (a, b, c, d) = (points[section], points[section + 1], points[section + 2], points[section + 3]);
        return b + t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * b - a - 3 * c + d))) / 2;
    }

    /// <summary>Returns the angle of the curve's tangent in degrees, at a fraction of the curve from 0 to 1.</summary>
    public float AngleAt(float fraction)
    {
        var from = At(MathF.Min(fraction, 1 - TangentStep));
        var to = At(MathF.Min(fraction + TangentStep, 1));
        return Angles.FromDirection(to - from);
    }

    /// <summary>Returns the index of the section between two points, and the progress within this section from 0 to 1.</summary>
    (int Section, float Progress) SectionAt(float fraction)
    {
        var sectionCount = points.Length - 3;
        var position = Math.Clamp(fraction, 0, 1) * sectionCount;
        var section = Math.Min((int)position, sectionCount - 1);
        return (section, position - section);
    }
}
