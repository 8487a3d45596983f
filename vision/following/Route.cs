namespace Whale.Vision.Following;

/// <summary>A closed way from point to point.</summary>
static class Route
{
    /// <summary>Goes so far towards the target and, where it is reached, on to the points after it.</summary>
    public static Vector2 Walk(this Vector2[] points, Vector2 from, ref int target, float offset)
    {
        var reachedAtOnce = 0;
        while (reachedAtOnce < points.Length)
        {
            var distance = Vector2.Distance(from, points[target]);
            if (distance > offset) return Vector2.Lerp(from, points[target], offset / distance);
            reachedAtOnce = distance > 0 ? 0 : reachedAtOnce + 1;
            (from, offset) = (points[target], offset - distance);
            target = (target + 1) % points.Length;
        }
        return from;
    }
}
