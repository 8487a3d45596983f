namespace Whale.Runners.ZigZagTunnel;

/// <summary>A zigzag path, seen from above. Its walls run straight from corner to corner.</summary>
public sealed class Corridor
{
    public static readonly Vector2 ToLeft = Vector2.Normalize(new(-1, 1));
    public static readonly Vector2 ToRight = Vector2.Normalize(new(1, 1));

    readonly List<Corner> vertices = [];
    bool isNextLeft;
    float width, widthBefore;

    /// <summary>A bend of the path, given by its points on the left and on the right wall.</summary>
    public readonly record struct Corner(Vector2 Left, Vector2 Right)
    {
        public Vector2 Center => (Left + Right) / 2;
    }

    public IReadOnlyList<Corner> Corners => vertices;

    /// <summary>Starts a new path. Its first section leads through (0, 0) to the upper left.</summary>
    /// <param name="behind">Length of the path before (0, 0).</param>
    public void Begin(float width, float behind)
    {
        (isNextLeft, this.width, widthBefore) = (true, width, 0);
        vertices.Clear();
        vertices.Add(new(-ToRight * width / 2 - ToLeft * behind, ToRight * width / 2 - ToLeft * behind));
    }

    /// <summary>Adds a section.</summary>
    /// <param name="nextWidth">Width of the next section. The shape of the corner between the two sections depends on it.</param>
    public void Grow(float length, float nextWidth)
    {
        var (left, right) = vertices[^1];
        var (outer, inner) = (length + nextWidth, length + widthBefore);
        vertices.Add(isNextLeft
            ? new(left + ToLeft * outer, right + ToLeft * inner)
            : new(left + ToRight * inner, right + ToRight * outer));
        (isNextLeft, width, widthBefore) = (!isNextLeft, nextWidth, width);
    }

    /// <summary>Removes the sections that lie completely below this y coordinate.</summary>
    public void RemoveBelow(float height)
    {
        while (vertices.Count > 1 && vertices[1].Left.Y < height && vertices[1].Right.Y < height) vertices.RemoveAt(0);
    }

    public float DistanceToWall(Vector2 position)
    {
        var nearest = float.PositiveInfinity;
        for (var i = 1; i < vertices.Count; i++)
        {
            var (before, here) = (vertices[i - 1], vertices[i]);
            nearest = MathF.Min(nearest, MathF.Min(Distance(position, before.Left, here.Left), Distance(position, before.Right, here.Right)));
        }
        return nearest;
    }

    static float Distance(Vector2 position, Vector2 from, Vector2 to)
    {
        var offset = to - from;
        var fraction = Math.Clamp(Vector2.Dot(position - from, offset) / offset.LengthSquared(), 0, 1);
        return Vector2.Distance(position, from + offset * fraction);
    }
}
