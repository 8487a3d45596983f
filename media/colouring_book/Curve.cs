namespace Whale.Media.ColouringBook;

/// <summary>
/// Smooths the positions of a pen into a curved line. Each new point changes only the end of the line, so that long lines stay fast.
/// </summary>
/// <param name="line">Receives the points of the smooth line.</param>
public sealed class Curve(List<Vector2> line)
{
    /// <summary>Minimum distance between successive positions of the pen, in page units.</summary>
    public const float Gap = 0.05f;

    /// <summary>Maximum distance between two points of the smooth line, in page units.</summary>
    const float Fineness = 0.1f;

    /// <summary>Distance of a Bézier curve's control points from its ends, as a fraction of the distance between the ends.</summary>
    const float Pull = 0.3f;

    readonly List<Vector2> points = [];

    /// <summary>For each position of the pen, the number of points in the smoothed line up to that position.</summary>
    readonly List<int> counts = [];

    public IReadOnlyList<Vector2> Points => points;

    /// <summary>Extends the line to the pen's new position.</summary>
    public void Add(Vector2 point)
    {
        if (points.Count > 1 && Vector2.Distance(points[^1], points[^2]) < Gap) points.RemoveAt(points.Count - 1);
        points.Add(point);
        var first = Math.Max(0, points.Count - 2);
        var settled = first == 0 ? 0 : counts[first - 1];
        counts.RemoveRange(first, counts.Count - first);
        line.RemoveRange(settled, line.Count - settled);
        for (var i = first; i < points.Count; i++)
        {
            if (i == 0) line.Add(points[0]);
            else Bend(i);
            counts.Add(line.Count);
        }
    }

    /// <summary>Extends the smoothed line to the pen position with this index.</summary>
    void Bend(int i)
    {
        var (from, to) = (points[i - 1], points[i]);
        var distance = Vector2.Distance(from, to);
        var (leaving, arriving) = (from + Direction(i - 1) * Pull * distance, to - Direction(i) * Pull * distance);
        var steps = Math.Max(1, (int)MathF.Ceiling(distance / Fineness));
        for (var step = 1; step <= steps; step++)
        {
            var (after, before) = (step / (float)steps, 1 - step / (float)steps);
            line.Add(before * before * before * from + 3 * before * before * after * leaving + 3 * before * after * after * arriving + after * after * after * to);
        }
    }

    /// <summary>Returns the tangent at a point, which is the direction from the previous point to the next one.</summary>
    Vector2 Direction(int i)
    {
        var offset = points[Math.Min(i + 1, points.Count - 1)] - points[Math.Max(i - 1, 0)];
        return offset.Length() < 1e-5f ? Vector2.Zero : Vector2.Normalize(offset);
    }
}
