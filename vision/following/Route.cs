namespace Whale.Vision.Following;

/// <summary>Moves a position along a closed path.</summary>
static class Route
{
    /// <summary>Starts at <paramref name="from"/>, moves <paramref name="offset"/> along the path, and returns the new position.</summary>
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
