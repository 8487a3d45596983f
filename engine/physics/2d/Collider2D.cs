namespace Whale.Engine;

public abstract class Collider2D : Collider
{
    /// <summary>Colliders only count as touching if they overlap by more than this many metres.</summary>
    const float Slack = 0.001f;

    /// <summary>The convex parts of the shape. <see cref="UpdateShape"/> moves them to where the node is in the world.</summary>
    ConvexShape[] parts = [];

    /// <summary>Size of the picture for which the shape was created.</summary>
    Vector2 lastPictureSize;

    /// <summary>
    /// Offset of the shape from the centre of the node's box, in the node's local space. Without a box, it is the offset from the node
    /// itself.
    /// </summary>
    public Vector2 Offset
    {
        get;
        set => SetShapeProperty(ref field, value);
    }

    internal bool IsOnCanvas { get; private set; }

    /// <summary>Number of the node's units that physics treats as one metre.</summary>
    internal float UnitsPerMetre => IsOnCanvas ? Physics2D.CanvasUnitsPerMetre : 1;

    /// <summary>Size of the node's drawable or box, for colliders without a size of their own.</summary>
    private protected Vector2 PictureSize => Node.Get<Drawable>()?.Size ?? Node.Get<Box>()?.Size ?? Vector2.One;

    /// <summary>The <see cref="Offset"/>, but always measured from the node itself.</summary>
    private protected Vector2 OffsetFromNode
    {
        get
        {
            var boxCenter = Node.Get<Box>() is { } box ? box.Corner + box.Size / 2 : Vector2.Zero;
            return Offset + boxCenter;
        }
    }

    private protected override Physics Physics => World.Physics2D;

    // ---- Following the node ----

    internal override void UpdateFromNode()
    {
        if (lastPictureSize != PictureSize)
        {
            lastPictureSize = PictureSize;
            IsReshaped = true;
        }
        base.UpdateFromNode();
    }

    private protected override void UpdateShape(out Bounds bounds)
    {
        if (IsReshaped)
        {
            parts = CreateParts();
            IsOnCanvas = Node.GetInParents<Canvas>() != null;
        }

        // Colliders on a canvas and in the world have bounds in different planes, so that they never meet.
        var boundsZ = IsOnCanvas ? 1 : 0;
        bounds = Bounds.Empty;
        foreach (var part in parts)
        {
            part.Transform(Node.LocalToWorld);
            bounds = bounds.Union(part.Bounds(boundsZ));
        }
    }

    /// <summary>Creates the convex parts of the shape, in the node's local space.</summary>
    private protected abstract ConvexShape[] CreateParts();

    private protected override SolverShape MakeSolverShape(SolverBody solverBody) =>
        new SolverShape2D(this, (SolverBody2D)solverBody, parts);

    // ---- Queries ----

    internal override bool Overlaps(Collider other, Vector3 ownShift, out Vector3 point, out Vector3 normalFromOther)
    {
        var slack = Slack * UnitsPerMetre;
        foreach (var part in parts)
        {
            foreach (var otherPart in ((Collider2D)other).parts)
            {
                if (!part.Overlaps(otherPart, ownShift.XY(), slack, out var point2D, out var normal2D)) continue;
                point = new Vector3(point2D, 0);
                normalFromOther = new Vector3(normal2D, 0);
                return true;
            }
        }
        point = default;
        normalFromOther = default;
        return false;
    }

    internal bool Overlaps(ConvexShape area)
    {
        foreach (var part in parts)
            if (part.Overlaps(area, ownShift: default, slack: 0, out _, out _)) return true;
        return false;
    }

    /// <summary>Returns whether a point in the world lies within the collider, where its node is now.</summary>
    public bool Contains(Vector2 point) => base.Contains(new Vector3(point, 0));

    internal override bool IsInShape(Vector3 point)
    {
        foreach (var part in parts)
            if (part.Contains(point.XY())) return true;
        return false;
    }

    /// <summary>Returns the first point at which a ray meets the collider, or null.</summary>
    internal RaycastHit? Raycast(Vector2 from, Vector2 direction)
    {
        float? nearest = null;
        foreach (var part in parts)
            if (part.Raycast(from, direction) is { } distance) nearest = MathF.Min(distance, nearest ?? distance);
        return nearest is { } hitDistance ? new RaycastHit(this, from + direction * hitDistance, hitDistance) : null;
    }

    private protected override float? FindDistance(Ray pointerRay)
    {
        // Unlike the ray of Raycast, this one comes from the viewer and meets the plane of the shape in a single point.
        if (pointerRay.DistanceToPlaneOf(Node) is not { } distance) return null;
        return IsInShape(pointerRay.At(distance)) ? distance : null;
    }

    private protected override IEnumerable<Vector3[]> CreateOutlines() =>
        parts.Select(part => part.Outline.Select(point => new Vector3(point, 0)).ToArray());
}
