namespace Whale.Engine;

/// <summary>A convex shape in 2D: a polygon, a line with two corners, or a circle, which is one corner with a radius.</summary>
sealed class ConvexShape
{
    readonly Vector2[] localCorners;
    readonly float localRadius;

    /// <param name="corners">
    /// The corners in order. They are in world space, or in the local space of a node if <see cref="Transform"/> will be called.
    /// </param>
    public ConvexShape(Vector2[] corners, float radius = 0)
    {
        localCorners = corners;
        localRadius = radius;
        Corners = [.. corners];
        Radius = radius;
    }

    /// <summary>The corners in world space.</summary>
    public Vector2[] Corners { get; }

    /// <summary>The radius in world space.</summary>
    public float Radius { get; private set; }

    public bool IsRound => Corners.Length == 1;
    public bool IsLine => Corners.Length == 2;

    /// <summary>Points along the edge of the shape, in world space. The last one is the first one again.</summary>
    public IEnumerable<Vector2> Outline =>
        IsRound ? Angles.Circle(Radius).Select(point => Corners[0] + point) : [.. Corners, Corners[0]];

    /// <summary>Places the shape in world space, where its node is now.</summary>
    public void Transform(in Matrix4x4 localToWorld)
    {
        for (var i = 0; i < localCorners.Length; i++) Corners[i] = Vector2.Transform(localCorners[i], localToWorld);

        // A circle can't become an ellipse, so the larger scale of the two axes counts.
        var xAxis = new Vector2(localToWorld.M11, localToWorld.M12);
        var yAxis = new Vector2(localToWorld.M21, localToWorld.M22);
        Radius = localRadius * MathF.Sqrt(MathF.Max(xAxis.LengthSquared(), yAxis.LengthSquared()));
    }

    public Bounds Bounds(float z)
    {
        var min = Corners[0];
        var max = Corners[0];
        foreach (var corner in Corners)
        {
            min = Vector2.Min(min, corner);
            max = Vector2.Max(max, corner);
        }
        var margin = new Vector2(Radius);
        return new Bounds(new Vector3(min - margin, z), new Vector3(max + margin, z));
    }

    public bool Contains(Vector2 point)
    {
        if (IsRound) return Vector2.DistanceSquared(point, Corners[0]) <= Radius * Radius;
        if (IsLine) return false;

        // A point inside is on the same side of all edges. Which side that is depends on the order of the corners.
        var isLeftOfAny = false;
        var isRightOfAny = false;
        for (var i = 0; i < Corners.Length; i++)
        {
            var side = Cross(Edge(i), point - Corners[i]);
            isLeftOfAny |= side > 0;
            isRightOfAny |= side < 0;
        }
        var isOutside = isLeftOfAny && isRightOfAny;
        return !isOutside;
    }

    // ---- Overlaps ----

    /// <summary>
    /// Returns whether the two shapes overlap by more than <paramref name="slack"/>. If so, also returns a contact point and the contact
    /// normal.
    /// </summary>
    /// <param name="ownShift">Offset by which this shape is moved for the check.</param>
    /// <param name="normal">Points from the other shape to this one.</param>
    public bool Overlaps(ConvexShape other, Vector2 ownShift, float slack, out Vector2 point, out Vector2 normal)
    {
        point = default;
        normal = default;

        // The separating axis test: convex shapes overlap if they do so along the axes of all their edges.
        var smallestDepth = float.MaxValue;
        for (var i = 0; i < Corners.Length; i++)
        {
            var axis = SeparatingAxis(i, other, ownShift);
            if (!OverlapsAlong(axis, other, ownShift, slack, ref smallestDepth, ref normal)) return false;
        }
        for (var i = 0; i < other.Corners.Length; i++)
        {
            // Moving the other shape the opposite way leads to the same positions relative to each other.
            var axis = other.SeparatingAxis(i, this, ownShift: -ownShift);
            if (!OverlapsAlong(axis, other, ownShift, slack, ref smallestDepth, ref normal)) return false;
        }

        // The shapes touch in the middle of the shorter one of the two edges that face each other. A corner counts as an edge of length 0.
        var directionToOther = -normal;
        var (middle, length) = FarthestEdge(directionToOther);
        var (otherMiddle, otherLength) = other.FarthestEdge(normal);
        var shiftedMiddle = middle + ownShift; // Only this shape is moved for the check.
        point = length <= otherLength ? shiftedMiddle : otherMiddle;
        return true;
    }

    /// <summary>Returns an axis along which the shapes may be apart. It can have any length.</summary>
    /// <param name="edge">Index of the edge to which the axis is perpendicular. A circle has only one axis.</param>
    /// <param name="ownShift">Offset by which this shape is moved for the check.</param>
    Vector2 SeparatingAxis(int edge, ConvexShape other, Vector2 ownShift)
    {
        if (!IsRound) return new Vector2(-Edge(edge).Y, Edge(edge).X);

        var center = Corners[0] + ownShift;
        var nearest = other.Corners[0];
        foreach (var corner in other.Corners)
            if (Vector2.DistanceSquared(corner, center) < Vector2.DistanceSquared(nearest, center)) nearest = corner;
        return nearest - center;
    }

    /// <summary>
    /// Returns whether the shapes overlap along an axis by more than <paramref name="slack"/>. If they overlap less than along the axes
    /// before, updates the smallest depth and the contact normal.
    /// </summary>
    bool OverlapsAlong(Vector2 axis, ConvexShape other, Vector2 ownShift, float slack, ref float smallestDepth, ref Vector2 normal)
    {
        // The axis of a circle has no length if the circle's centre lies on a corner of the other shape. The two overlap then.
        if (axis == Vector2.Zero) return true;

        axis = Vector2.Normalize(axis);
        var (min, max) = Extent(axis);
        var (otherMin, otherMax) = other.Extent(axis);
        var shiftAlongAxis = Vector2.Dot(ownShift, axis);

        // To leave the other shape, this one would have to move forwards along the axis until its start is at the other one's end, or
        // backwards until its end is at the other one's start.
        var forwardDepth = otherMax - min - shiftAlongAxis;
        var backwardDepth = max + shiftAlongAxis - otherMin;
        var isBackwardShorter = backwardDepth < forwardDepth;
        var depth = isBackwardShorter ? backwardDepth : forwardDepth;
        if (depth < smallestDepth)
        {
            smallestDepth = depth;
            // The direction in which this shape would have to move.
            normal = isBackwardShorter ? -axis : axis;
        }
        return depth > slack;
    }

    /// <summary>Returns the range that the shape covers along an axis.</summary>
    (float Min, float Max) Extent(Vector2 axis)
    {
        var min = float.MaxValue;
        var max = float.MinValue;
        foreach (var corner in Corners)
        {
            var position = Vector2.Dot(corner, axis);
            min = MathF.Min(min, position);
            max = MathF.Max(max, position);
        }
        return (min - Radius, max + Radius);
    }

    /// <summary>
    /// Returns the middle and the length of the edge that is farthest in a direction. If a single corner is farthest, the length is 0.
    /// </summary>
    (Vector2 Middle, float Length) FarthestEdge(Vector2 direction)
    {
        var farthestPosition = Extent(direction).Max - Radius;
        var tolerance = 1e-3f * (1 + MathF.Abs(farthestPosition));
        var farthestCount = 0;
        var firstCorner = Vector2.Zero;
        var lastCorner = Vector2.Zero;
        foreach (var corner in Corners)
        {
            var isFarthest = Vector2.Dot(corner, direction) > farthestPosition - tolerance;
            if (!isFarthest) continue;
            if (farthestCount == 0) firstCorner = corner;
            lastCorner = corner;
            farthestCount++;
        }

        var middle = (firstCorner + lastCorner) / 2 + direction * Radius;
        return (middle, Vector2.Distance(firstCorner, lastCorner));
    }

    // ---- Rays ----

    /// <summary>Returns the distance at which a ray meets the outline, or null if it doesn't.</summary>
    /// <param name="from">
    /// A point outside the shape. <see cref="Physics2D.Raycast"/> skips colliders that contain the start of the ray.
    /// </param>
    /// <param name="direction">A vector of length 1.</param>
    public float? Raycast(Vector2 from, Vector2 direction) => IsRound ? RaycastCircle(from, direction) : RaycastEdges(from, direction);

    float? RaycastCircle(Vector2 from, Vector2 direction)
    {
        // Solves the quadratic equation for the distance at which the ray is one radius away from the centre.
        var offset = from - Corners[0];
        var offsetAlongRay = Vector2.Dot(offset, direction);
        var discriminant = offsetAlongRay * offsetAlongRay - offset.LengthSquared() + Radius * Radius;
        if (discriminant < 0) return null;
        var distance = -offsetAlongRay - MathF.Sqrt(discriminant);
        var isBehindStart = distance < 0;
        return isBehindStart ? null : distance;
    }

    float? RaycastEdges(Vector2 from, Vector2 direction)
    {
        float? nearest = null;
        for (var i = 0; i < Corners.Length; i++)
        {
            var edge = Edge(i);
            var offset = Corners[i] - from;
            var determinant = Cross(direction, edge);
            var isParallel = determinant == 0;
            if (isParallel) continue;

            // The ray and the edge meet at this distance along the ray, and at this fraction of the edge.
            var distance = Cross(offset, edge) / determinant;
            var edgeFraction = Cross(offset, direction) / determinant;
            var meetsEdge = distance >= 0 && edgeFraction is >= 0 and <= 1;
            if (meetsEdge) nearest = MathF.Min(distance, nearest ?? distance);
        }
        return nearest;
    }

    /// <summary>Returns the vector from a corner to the next one.</summary>
    Vector2 Edge(int index) => Corners[(index + 1) % Corners.Length] - Corners[index];

    /// <summary>Returns a number that is positive if <paramref name="b"/> points to the left of <paramref name="a"/>.</summary>
    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
