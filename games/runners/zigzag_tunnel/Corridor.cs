namespace Whale.Runners.ZigZagTunnel;

/// <summary>A way that goes to the left and to the right by turns, seen from above. Its walls run from corner to corner.</summary>
public sealed class Corridor
{
    public static readonly Vector2 ToLeft = Vector2.Normalize(new(-1, 1));
    public static readonly Vector2 ToRight = Vector2.Normalize(new(1, 1));

    readonly List<Corner> corners = [];
    bool isNextLeft;
    float width, widthBefore;

    /// <summary>Where the way turns: one of the two lies at the outside, the other one at the inside of the bend.</summary>
    public readonly record struct Corner(Vector2 Left, Vector2 Right)
    {
        public Vector2 Middle => (Left + Right) / 2;
    }

    public IReadOnlyList<Corner> Corners => corners;

    /// <summary>Begins with one end, square to the first straight, which leads to the left through (0, 0).</summary>
    public void Begin(float width, float behind)
    {
        (isNextLeft, this.width, widthBefore) = (true, width, 0);
        corners.Clear();
        corners.Add(new(-ToRight * width / 2 - ToLeft * behind, ToRight * width / 2 - ToLeft * behind));
    }

    /// <summary>Adds a straight.</summary>
    /// <param name="nextWidth">Of the one after it, for which it makes room.</param>
    public void Grow(float length, float nextWidth)
    {
        var (left, right) = corners[^1];
        var (outer, inner) = (length + nextWidth, length + widthBefore);
        corners.Add(isNextLeft
            ? new(left + ToLeft * outer, right + ToLeft * inner)
            : new(left + ToRight * inner, right + ToRight * outer));
        (isNextLeft, width, widthBefore) = (!isNextLeft, nextWidth, width);
    }

    /// <summary>Forgets the straights that end below some height.</summary>
    public void ForgetBelow(float height)
    {
        while (corners.Count > 1 && corners[1].Left.Y < height && corners[1].Right.Y < height) corners.RemoveAt(0);
    }

    /// <summary>From a place to the nearest wall.</summary>
    public float DistanceToWall(Vector2 place)
    {
        var nearest = float.PositiveInfinity;
        for (var i = 1; i < corners.Count; i++)
        {
            var (before, here) = (corners[i - 1], corners[i]);
            nearest = MathF.Min(nearest, MathF.Min(Distance(place, before.Left, here.Left), Distance(place, before.Right, here.Right)));
        }
        return nearest;
    }

    static float Distance(Vector2 place, Vector2 from, Vector2 to)
    {
        var way = to - from;
        var share = Math.Clamp(Vector2.Dot(place - from, way) / way.LengthSquared(), 0, 1);
        return Vector2.Distance(place, from + way * share);
    }
}
