namespace Whale.Media.ColouringBook;

/// <summary>
/// Smooths the positions of a pen into a curved line. Each new position changes only the end of the line, so that long lines stay fast.
/// </summary>
/// <param name="output">Receives the points of the smooth line.</param>
/// <param name="minGap">Minimum distance between successive positions of the pen, in page units. Closer ones are left out.</param>
/// <param name="isSmooth">Whether the line is curved. Otherwise, straight lines connect the positions of the pen.</param>
public sealed class Curve(List<Vector2> output, float minGap, bool isSmooth)
{
    /// <summary>Maximum distance between two points of the smooth line, in page units.</summary>
    const float MaxStep = 0.1f;

    /// <summary>Distance of a Bézier curve's control points from its ends, as a fraction of the distance between the ends.</summary>
    const float ControlDistance = 0.3f;

    /// <summary>Positions of the pen.</summary>
    readonly List<Vector2> points = [];

    /// <summary>For each position of the pen, the number of points in the smoothed line up to that position.</summary>
    readonly List<int> pointCounts = [];

    /// <summary>Positions of the pen, without those that were too close to the previous one.</summary>
    public IReadOnlyList<Vector2> Points => points;

    /// <summary>Extends the line to the pen's new position.</summary>
    public void Add(Vector2 point)
    {
        // The line always ends at the pen, even if the pen has hardly moved. Such an end is removed when the line goes on.
        var isOldEndTooClose = points.Count > 1 && Vector2.Distance(points[^1], points[^2]) < minGap;
        if (isOldEndTooClose) points.RemoveAt(points.Count - 1);
        points.Add(point);

        // Draws the pieces that lead to the last two positions. The first of them changes, because its end gets another tangent.
        var unchangedPositions = Math.Max(0, points.Count - 2);
        var unchangedPoints = unchangedPositions > 0 ? pointCounts[unchangedPositions - 1] : 0;
        KeepFirst(pointCounts, unchangedPositions);
        KeepFirst(output, unchangedPoints);
        for (var i = unchangedPositions; i < points.Count; i++)
        {
            if (i > 0 && isSmooth) AddPieceTo(i);
            else output.Add(points[i]);
            pointCounts.Add(output.Count);
        }
    }

    static void KeepFirst<T>(List<T> list, int count) => list.RemoveRange(count, list.Count - count);

    /// <summary>Extends the smoothed line to the pen position with this index, along a cubic Bézier curve.</summary>
    void AddPieceTo(int index)
    {
        var start = points[index - 1];
        var end = points[index];
        var distance = Vector2.Distance(start, end);
        var startControl = start + TangentAt(index - 1) * ControlDistance * distance;
        var endControl = end - TangentAt(index) * ControlDistance * distance;
        var steps = Math.Max(1, (int)MathF.Ceiling(distance / MaxStep));
        for (var step = 1; step <= steps; step++)
        {
            var t = step / (float)steps;
            var u = 1 - t;
            output.Add(u * u * u * start + 3 * u * u * t * startControl + 3 * u * t * t * endControl + t * t * t * end);
        }
    }

    /// <summary>Returns the tangent at a pen position: the direction from the previous position to the next one.</summary>
    Vector2 TangentAt(int index)
    {
        var previous = points[Math.Max(index - 1, 0)];
        var next = points[Math.Min(index + 1, points.Count - 1)];
        var offset = next - previous;
        return offset.Length() < 1e-5f ? Vector2.Zero : Vector2.Normalize(offset);
    }
}
