namespace Whale.Engine;

/// <summary>A convex shape in 2D: a polygon, a line with two vertices, or a circle, which is one vertex with a radius.</summary>
sealed class ConvexShape
{
    readonly Vector2[] shape;
    readonly float shapeRadius;

    /// <param name="shape">The corners in order, in the local space of the collider's node.</param>
    public ConvexShape(Vector2[] shape, float radius = 0)
    {
        (this.shape, shapeRadius) = (shape, radius);
        (Corners, Radius) = ([.. shape], radius);
    }

    /// <summary>The corners in world space.</summary>
    public Vector2[] Corners { get; }

    public float Radius { get; private set; }
    public bool IsRound => Corners.Length == 1;
    public bool IsLine => Corners.Length == 2;

    public void Transform(in Matrix4x4 toWorld)
    {
        for (var i = 0; i < shape.Length; i++) Corners[i] = Vector2.Transform(shape[i], toWorld);
        var (right, up) = (new Vector2(toWorld.M11, toWorld.M12), new Vector2(toWorld.M21, toWorld.M22));
        Radius = shapeRadius * MathF.Sqrt(MathF.Max(right.LengthSquared(), up.LengthSquared()));
    }

    public Bounds Bounds(float z)
    {
        var (min, max) = (Corners[0], Corners[0]);
        foreach (var corner in Corners) (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        return new Bounds(new Vector3(min - new Vector2(Radius), z), new Vector3(max + new Vector2(Radius), z));
    }

    public bool Contains(Vector2 point)
    {
        if (IsRound) return Vector2.DistanceSquared(point, Corners[0]) <= Radius * Radius;
        var (isLeft, isRight) = (IsLine, IsLine);
        for (var i = 0; i < Corners.Length; i++)
        {
            var side = Cross(Side(i), point - Corners[i]);
            isLeft |= side > 0;
            isRight |= side < 0;
        }
        return !isLeft || !isRight;
    }

    /// <summary>
    /// Returns whether the two shapes overlap by more than <paramref name="slack"/>. If so, also returns a contact point and the contact
    /// normal.
    /// </summary>
    /// <param name="shift">Offset by which this shape is moved for the check.</param>
    /// <param name="normal">Points from the other shape to this one.</param>
    public bool Overlaps(ConvexShape other, Vector2 shift, float slack, out Vector2 point, out Vector2 normal)
    {
        var depth = float.MaxValue;
        (point, normal) = (default, default);
        for (var i = 0; i < Corners.Length; i++)
            if (!OverlapsAlong(Axis(i, other, shift), other, shift, slack, ref depth, ref normal)) return false;
        for (var i = 0; i < other.Corners.Length; i++)
            if (!OverlapsAlong(other.Axis(i, this, -shift), other, shift, slack, ref depth, ref normal)) return false;
        var (mine, others) = (Outermost(-normal), other.Outermost(normal));
        point = mine.Length <= others.Length ? mine.Middle + shift : others.Middle;
        return true;
    }

    /// <summary>
    /// Returns whether the ray hits the shape within this distance. If so, sets <paramref name="distance"/> to the distance of the hit.
    /// </summary>
    public bool Raycast(Vector2 from, Vector2 direction, ref float distance)
    {
        if (IsRound)
        {
            var offset = from - Corners[0];
            var along = Vector2.Dot(offset, direction);
            var root = along * along - offset.LengthSquared() + Radius * Radius;
            var reach = -along - MathF.Sqrt(MathF.Max(root, 0));
            if (root < 0 || reach < 0 || reach > distance) return false;
            distance = reach;
            return true;
        }
        var isMet = false;
        for (var i = 0; i < Corners.Length; i++)
        {
            var (side, offset) = (Side(i), Corners[i] - from);
            var turn = Cross(direction, side);
            if (turn == 0) continue;
            var (reach, x) = (Cross(offset, side) / turn, Cross(offset, direction) / turn);
            if (reach < 0 || reach > distance || x < 0 || x > 1) continue;
            (distance, isMet) = (reach, true);
        }
        return isMet;
    }

    bool OverlapsAlong(Vector2 axis, ConvexShape other, Vector2 shift, float slack, ref float depth, ref Vector2 normal)
    {
        if (axis == Vector2.Zero) return true;
        axis = Vector2.Normalize(axis);
        var (mine, others) = (Extent(axis), other.Extent(axis));
        var aside = Vector2.Dot(shift, axis);
        var (ahead, back) = (others.Max - mine.Min - aside, mine.Max + aside - others.Min);
        if (back < ahead) (ahead, axis) = (back, -axis);
        if (ahead < depth) (depth, normal) = (ahead, axis);
        return ahead > slack;
    }

    /// <summary>Returns an axis for the separating axis test.</summary>
    Vector2 Axis(int side, ConvexShape other, Vector2 shift)
    {
        if (!IsRound) return new Vector2(-Side(side).Y, Side(side).X);
        var (center, nearest) = (Corners[0] + shift, other.Corners[0]);
        foreach (var corner in other.Corners)
            if (Vector2.DistanceSquared(corner, center) < Vector2.DistanceSquared(nearest, center)) nearest = corner;
        return nearest - center;
    }

    (float Min, float Max) Extent(Vector2 axis)
    {
        var (min, max) = (float.MaxValue, float.MinValue);
        foreach (var corner in Corners)
        {
            var at = Vector2.Dot(corner, axis);
            (min, max) = (MathF.Min(min, at), MathF.Max(max, at));
        }
        return (min - Radius, max + Radius);
    }

    /// <summary>Returns the farthest point in a direction. If a whole side is farthest, returns its middle and its length.</summary>
    (Vector2 Middle, float Length) Outermost(Vector2 direction)
    {
        var end = Extent(direction).Max - Radius;
        var tolerance = 1e-3f * (1 + MathF.Abs(end));
        var (first, last) = (default(Vector2?), default(Vector2));
        foreach (var corner in Corners)
            if (Vector2.Dot(corner, direction) > end - tolerance) (first, last) = (first ?? corner, corner);
        var start = first ?? last;
        return ((start + last) / 2 + direction * Radius, Vector2.Distance(start, last));
    }

    Vector2 Side(int index) => Corners[(index + 1) % Corners.Length] - Corners[index];

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
