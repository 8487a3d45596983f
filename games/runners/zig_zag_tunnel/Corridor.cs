namespace Whale.Runners.ZigZagTunnel;

/// <summary>A zigzag path, seen from above. Its walls run straight from corner to corner. Its y axis is the z axis of the world.</summary>
public sealed class Corridor
{
    // The two directions of the path. They are at right angles to each other.
    public static readonly Vector2 ToLeft = Vector2.Normalize(new(-1, 1));
    public static readonly Vector2 ToRight = Vector2.Normalize(new(1, 1));

    readonly List<Corner> corners = [];

    /// <summary>Whether the next section leads to the left, not to the right.</summary>
    bool isNextLeft;

    /// <summary>Width of the section that <see cref="Grow"/> adds next.</summary>
    float sectionWidth;

    /// <summary>Width of the last section that exists, or 0 if there is none yet.</summary>
    float lastWidth;

    /// <summary>A bend of the path, given by its points on the left and on the right wall.</summary>
    public readonly record struct Corner(Vector2 Left, Vector2 Right)
    {
        public Vector2 Center => (Left + Right) / 2;
    }

    /// <summary>The start of the path, its bends and its end.</summary>
    public IReadOnlyList<Corner> Corners => corners;

    /// <summary>Starts a new path. Its first section leads through (0, 0) to the upper left.</summary>
    /// <param name="behind">Length of the path before (0, 0).</param>
    public void Begin(float width, float behind)
    {
        isNextLeft = true;
        sectionWidth = width;
        lastWidth = 0;
        // The first section leads to the left, so the other direction leads across it.
        var middleToRight = ToRight * width / 2;
        var lengthBehind = ToLeft * behind;
        corners.Clear();
        corners.Add(new(Left: -middleToRight - lengthBehind, Right: middleToRight - lengthBehind));
    }

    /// <summary>Adds a section.</summary>
    /// <param name="widthAfterBend">Width of the section after this one, behind the bend.</param>
    public void Grow(float length, float widthAfterBend)
    {
        var (left, right) = corners[^1];
        // The outer wall of a bend is longer, because it also leads past the width of the other section. In a zigzag, one wall of each
        // section is the outer one at its end, and the other wall at its start.
        var lengthIfOuterAtEnd = length + widthAfterBend;
        var lengthIfOuterAtStart = length + lastWidth;
        corners.Add(isNextLeft
            ? new(left + ToLeft * lengthIfOuterAtEnd, right + ToLeft * lengthIfOuterAtStart)
            : new(left + ToRight * lengthIfOuterAtStart, right + ToRight * lengthIfOuterAtEnd));
        isNextLeft = !isNextLeft;
        lastWidth = sectionWidth;
        sectionWidth = widthAfterBend;
    }

    /// <summary>Removes the sections that lie completely below this y coordinate.</summary>
    public void RemoveBelow(float minY)
    {
        while (corners.Count > 1 && corners[1].Left.Y < minY && corners[1].Right.Y < minY) corners.RemoveAt(0);
    }

    public float DistanceToWall(Vector2 position)
    {
        var nearest = float.PositiveInfinity;
        for (var i = 1; i < corners.Count; i++)
        {
            var start = corners[i - 1];
            var end = corners[i];
            var distanceToLeft = DistanceToLine(position, start.Left, end.Left);
            var distanceToRight = DistanceToLine(position, start.Right, end.Right);
            nearest = MathF.Min(nearest, MathF.Min(distanceToLeft, distanceToRight));
        }
        return nearest;
    }

    static float DistanceToLine(Vector2 position, Vector2 start, Vector2 end)
    {
        var line = end - start;
        var fraction = Math.Clamp(Vector2.Dot(position - start, line) / line.LengthSquared(), 0, 1);
        var nearestPoint = start + line * fraction;
        return Vector2.Distance(position, nearestPoint);
    }
}
