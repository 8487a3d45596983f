namespace Whale.Engine;

public abstract class Collider2D : Collider
{
    /// <summary>Colliders only count as touching if they overlap by more than this many metres.</summary>
    const float Slack = 0.001f;

    ConvexShape[] outlines = [];
    Vector2 pictureSize;

    /// <summary>
    /// Offset of the shape from the centre of the node's box, in the node's local space. Without a box, it is the offset from the node
    /// itself.
    /// </summary>
    public Vector2 Offset
    {
        get;
        set => SetShape(ref field, value);
    }

    internal bool IsOnCanvas { get; private set; }

    /// <summary>Number of the node's units that physics treats as one metre.</summary>
    internal float UnitsPerMetre => IsOnCanvas ? Physics2D.CanvasUnitsPerMetre : 1;

    /// <summary>Size of the node's drawable or box, for colliders without a size of their own.</summary>
    private protected Vector2 PictureSize => Node.Get<Drawable>()?.Size ?? Node.Get<Box>()?.Size ?? Vector2.One;

    private protected Vector2 Center => Offset + (Node.Get<Box>() is { } box ? box.Corner + box.Size / 2 : Vector2.Zero);

    private protected override Physics Physics => World.Physics2D;

    /// <summary>Creates the convex parts of the shape, in the node's local space.</summary>
    private protected abstract ConvexShape[] CreateShapes();

    internal override void UpdateFromNode()
    {
        if (pictureSize != PictureSize) SetShape(ref pictureSize, PictureSize);
        base.UpdateFromNode();
    }

    private protected override Bounds UpdateBounds(ref bool isReshaped)
    {
        if (isReshaped) (outlines, IsOnCanvas) = (CreateShapes(), Node.GetInParents<Canvas>() != null);
        var bounds = Bounds.Empty;
        foreach (var outline in outlines)
        {
            outline.Transform(Node.LocalToWorld);
            bounds = bounds.Union(outline.Bounds(IsOnCanvas ? 1 : 0));
        }
        return bounds;
    }

    private protected override SolverShape MakeSolverShape(SolverBody solverBody) => new SolverShape2D(this, (SolverBody2D)solverBody, outlines);

    internal override bool Overlaps(Collider other, Vector3 shift, out Vector3 point, out Vector3 normal)
    {
        foreach (var outline in outlines)
            foreach (var others in ((Collider2D)other).outlines)
                if (outline.Overlaps(others, shift.XY(), Slack * UnitsPerMetre, out var at, out var direction))
                {
                    (point, normal) = (new Vector3(at, 0), new Vector3(direction, 0));
                    return true;
                }
        (point, normal) = (default, default);
        return false;
    }

    /// <summary>Returns whether a point in the world lies within the collider.</summary>
    public bool Contains(Vector2 point) => Contains(new Vector3(point, 0));

    internal bool Overlaps(ConvexShape area)
    {
        foreach (var outline in outlines)
            if (outline.Overlaps(area, default, 0, out _, out _)) return true;
        return false;
    }

    internal override bool ContainsPoint(Vector3 point)
    {
        foreach (var outline in outlines)
            if (outline.Contains(point.XY())) return true;
        return false;
    }

    /// <summary>Returns the first point at which a ray of this length meets the collider, or null.</summary>
    internal RaycastHit? Raycast(Vector2 from, Vector2 direction, float length)
    {
        var isMet = false;
        foreach (var outline in outlines) isMet |= outline.Raycast(from, direction, ref length);
        return isMet ? new RaycastHit(this, from + direction * length, length) : null;
    }

    internal override float? DistanceAlong(Ray ray)
    {
        if (ray.DistanceTo(Node) is not { } distance) return null;
        return Contains(ray.At(distance)) ? distance : null;
    }
}
