namespace Whale.Engine;

/// <summary>
/// The rectangle of a UI element. It keeps its offset from an anchor, which is a point of the parent's rectangle. If
/// <see cref="AnchorMin"/> and <see cref="AnchorMax"/> differ, the box stretches between them.
/// </summary>
public sealed class Box : Component
{
    Vector2 size = new(100, 100);
    Vector2 sizeDelta = new(100, 100);
    Vector2 offset;
    Vector2 anchorMin = new(0.5f);
    Vector2 anchorMax = new(0.5f);
    Vector2 pivot = new(0.5f);
    Vector2 anchorPoint;

    public Vector2 Size
    {
        get => size;
        set => SizeDelta = value - (anchorMax - anchorMin) * ParentSize;
    }

    /// <summary>Size of the box minus the distance between the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Change(ref sizeDelta, value);
    }

    /// <summary>Offset from the anchor to the pivot. Moving the node changes it too.</summary>
    public Vector2 Offset
    {
        get => Node ? Node.LocalPosition2D - anchorPoint : offset;
        set
        {
            if (Node) Node.LocalPosition2D = anchorPoint + value;
            else offset = value;
        }
    }

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Change(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Change(ref anchorMax, value);
    }

    public Vector2 Anchor
    {
        set => (AnchorMin, AnchorMax) = (value, value);
    }

    /// <summary>
    /// Point of the rectangle that lies at the node's position, from (0, 0) at the bottom left to (1, 1) at the top right.
    /// </summary>
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            Change(ref pivot, value);
            if (Node) FitChildren(Node);
        }
    }

    /// <summary>Whether the box blocks presses on what is behind it, even if nothing on the node handles them.</summary>
    public bool BlocksPointer { get; set; }

    /// <summary>
    /// Whether the box is a page or popup that gets all input while it is open. Nothing behind the box gets keys or presses, not even parts
    /// that the box doesn't cover.
    /// </summary>
    public bool IsModal { get; set; }

    /// <summary>The bottom left corner in the node's local space.</summary>
    public Vector2 Corner => -pivot * size;

    /// <summary>Converts a screen point to the node's local space.</summary>
    public Vector2 ScreenToLocal(Vector2 screenPoint)
    {
        var ray = World.Pointer.RayThrough(screenPoint, Node.GetInParents<Canvas>());
        return Vector3.Transform(ray.At(ray.DistanceTo(Node) ?? 0), Node.WorldToLocal).XY();
    }

    /// <summary>Converts a point in the node's local space to a screen point.</summary>
    public Vector2 LocalToScreen(Vector2 point)
    {
        var position = Vector3.Transform(new Vector3(point, 0), Node.LocalToWorld);
        return Node.GetInParents<Canvas>() ? Canvas.CanvasToScreen(position.XY()) : World.Pointer.WorldToScreen(position);
    }

    /// <summary>Returns whether a screen point is in the box. A box that is scaled to 0 contains no point.</summary>
    public bool Contains(Vector2 screenPoint)
    {
        if (Node.LocalToWorld.GetDeterminant() == 0) return false;
        var inside = ScreenToLocal(screenPoint) - Corner;
        return inside.X >= 0 && inside.Y >= 0 && inside.X <= size.X && inside.Y <= size.Y;
    }

    Vector2 ParentSize => Node && Node.Parent ? Node.Parent.Get<Box>()?.Size ?? (Node.Parent.Get<Canvas>() ? Screen.Size : default) : default;
    Vector2 ParentPivot => Node && Node.Parent ? Node.Parent.Get<Box>()?.Pivot ?? new(0.5f) : new(0.5f);

    void Change(ref Vector2 field, Vector2 value)
    {
        field = value;
        FitToParent();
    }

    /// <summary>Updates position and size to fit the parent's rectangle.</summary>
    internal void FitToParent()
    {
        var parentSize = ParentSize;
        var before = size;
        size = sizeDelta + (anchorMax - anchorMin) * parentSize;
        if (!Node) return;
        var moved = (anchorMin + (anchorMax - anchorMin) * pivot - ParentPivot) * parentSize - anchorPoint;
        anchorPoint += moved;
        Node.LocalPosition2D += moved;
        if (size != before) FitChildren(Node);
    }

    internal static void FitChildren(Node node)
    {
        foreach (var child in node.Children) child.Get<Box>()?.FitToParent();
    }

    internal override void Attach(Node node)
    {
        base.Attach(node);
        node.LocalPosition2D += offset;
        FitToParent();
        FitChildren(node);
    }
}
