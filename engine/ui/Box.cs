namespace Whale.Engine;

/// <summary>
/// The rectangle of a UI element. It keeps its offset from an anchor, which is a point of the parent's rectangle. If
/// <see cref="AnchorMin"/> and <see cref="AnchorMax"/> differ, the box stretches between them.
/// </summary>
public sealed class Box : Component
{
    static readonly Vector2 Middle = new(0.5f);

    Vector2 size = new(100, 100);
    Vector2 sizeDelta = new(100, 100);
    Vector2 anchorMin = Middle;
    Vector2 anchorMax = Middle;
    Vector2 pivot = Middle;

    /// <summary>Stores <see cref="Offset"/> until the box has a node. From then on, the node's position determines the offset.</summary>
    Vector2 initialOffset;

    /// <summary>Position of the anchor in the local space of the parent node.</summary>
    Vector2 anchorPosition;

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
        get => Node ? Node.LocalPosition2D - anchorPosition : initialOffset;
        set
        {
            if (Node) Node.LocalPosition2D = anchorPosition + value;
            else initialOffset = value;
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

    /// <summary>Sets both anchors to the same point, so that the box doesn't stretch.</summary>
    public Vector2 Anchor
    {
        set
        {
            AnchorMin = value;
            AnchorMax = value;
        }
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
            // The positions of the children depend on the pivot, even if the size stays the same.
            if (Node) FitChildren(Node);
        }
    }

    /// <summary>Whether the box blocks presses on what is behind it, even if nothing on the node handles them.</summary>
    public bool BlocksPointer { get; set; }

    /// <summary>Height of a strip below the box that can be pressed too, such as the thick lower edge of a button.</summary>
    public float EdgeHeight { get; set; }

    /// <summary>
    /// Whether the box is a page or popup that gets all input while it is open. Nothing behind the box gets keys or presses, not even parts
    /// that the box doesn't cover.
    /// </summary>
    public bool IsModal { get; set; }

    /// <summary>Whether the box is a page or popup, which fades out when it closes. A modal box always is.</summary>
    public bool IsPage
    {
        get => field || IsModal;
        set;
    }

    /// <summary>The bottom left corner in the node's local space.</summary>
    public Vector2 Corner => -pivot * size;

    Vector2 ParentSize
    {
        get
        {
            if (!Node || !Node.Parent) return default;
            if (Node.Parent.Get<Box>() is { } parentBox) return parentBox.Size;
            return Node.Parent.Get<Canvas>() ? Screen.Size : default;
        }
    }

    Vector2 ParentPivot
    {
        get
        {
            if (!Node || !Node.Parent) return Middle;
            return Node.Parent.Get<Box>()?.Pivot ?? Middle;
        }
    }

    /// <summary>Converts a screen point to the node's local space.</summary>
    public Vector2 ScreenToLocal(Vector2 screenPoint)
    {
        var ray = RayThrough(screenPoint);
        var distance = ray.DistanceToPlaneOf(Node) ?? 0;
        return Vector3.Transform(ray.At(distance), Node.WorldToLocal).XY();
    }

    /// <summary>Returns the ray through a screen point, in the coordinates of the canvas or of the world.</summary>
    Ray RayThrough(Vector2 screenPoint)
    {
        if (!Node.GetInParents<Canvas>()) return World.Viewport.RayThrough(screenPoint);
        var pointOnCanvas = Canvas.ScreenToCanvas(screenPoint);
        return new Ray(new Vector3(pointOnCanvas, 0), Vector3.UnitZ);
    }

    /// <summary>Converts a point in the node's local space to a screen point.</summary>
    public Vector2 LocalToScreen(Vector2 point)
    {
        var position = Vector3.Transform(new Vector3(point, 0), Node.LocalToWorld);
        return Node.GetInParents<Canvas>() ? Canvas.CanvasToScreen(position.XY()) : World.Viewport.WorldToScreen(position);
    }

    /// <summary>
    /// Returns whether a screen point is in the box or in the strip below it, see <see cref="EdgeHeight"/>. A box that is scaled to 0
    /// contains no point.
    /// </summary>
    /// <param name="margin">The point may be outside the box by this distance.</param>
    public bool Contains(Vector2 screenPoint, float margin = 0)
    {
        if (Node.LocalToWorld.GetDeterminant() == 0) return false;
        var offset = ScreenToLocal(screenPoint) - Corner;
        var area = new Rect(new(0, -EdgeHeight), size).Grown(margin);
        // Unlike Rect.Contains, this includes all sides, because the pointer can be exactly at the edge of the screen.
        return Vector2.Clamp(offset, area.Min, area.Max) == offset;
    }

    void Change(ref Vector2 field, Vector2 value)
    {
        field = value;
        FitToParent();
    }

    /// <summary>Updates position and size to fit the parent's rectangle.</summary>
    internal void FitToParent()
    {
        var parentSize = ParentSize;
        var previousSize = size;
        size = sizeDelta + (anchorMax - anchorMin) * parentSize;
        if (!Node) return;

        // If the box stretches between two anchors, its offset is measured from a point between them. The pivot divides their distance as it
        // divides the box.
        var anchor = anchorMin + (anchorMax - anchorMin) * pivot;
        var newAnchorPosition = (anchor - ParentPivot) * parentSize;

        // The node moves along with its anchor.
        var anchorMovement = newAnchorPosition - anchorPosition;
        anchorPosition = newAnchorPosition;
        Node.LocalPosition2D += anchorMovement;
        if (size != previousSize) FitChildren(Node);
    }

    internal static void FitChildren(Node node)
    {
        foreach (var child in node.Children) child.Get<Box>()?.FitToParent();
    }

    internal override void Attach(Node node)
    {
        base.Attach(node);
        node.LocalPosition2D += initialOffset;
        FitToParent(); // adds the position of the anchor
        FitChildren(node);
    }
}
