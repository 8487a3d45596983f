using System.Numerics;

namespace Whale.Engine;

/// <summary>
/// The rectangle of a part of the interface. It hangs at a point of its parent's rectangle (the anchor), or, where the two
/// anchors differ, stretches between them. Every change places the node, and the boxes below it, at once.
/// </summary>
public sealed class Box : Component
{
    Vector2 size = new(100, 100);
    Vector2 offset;
    Vector2 anchorMin = new(0.5f);
    Vector2 anchorMax = new(0.5f);
    Vector2 pivot = new(0.5f);

    /// <summary>Width and height; between two anchors, what is added to the stretch.</summary>
    public Vector2 SizeDelta
    {
        get => size;
        set => Set(ref size, value);
    }

    /// <summary>From the anchor to the pivot.</summary>
    public Vector2 Offset
    {
        get => offset;
        set => Set(ref offset, value);
    }

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Set(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Set(ref anchorMax, value);
    }

    public Vector2 Anchor
    {
        set => (AnchorMin, AnchorMax) = (value, value);
    }

    public Vector2 Pivot
    {
        get => pivot;
        set => Set(ref pivot, value);
    }

    public Vector2 Size
    {
        get => size + (anchorMax - anchorMin) * ParentSize;
        set => SizeDelta = value - (anchorMax - anchorMin) * ParentSize;
    }

    Vector2 ParentSize => Node?.Parent?.Get<Box>()?.Size ?? Node?.Parent?.Get<Canvas>()?.Size ?? Vector2.Zero;

    Vector2 ParentPivot => Node?.Parent?.Get<Box>()?.Pivot ?? new Vector2(0.5f);

    void Set(ref Vector2 field, Vector2 value)
    {
        field = value;
        if (Node != null) Place();
    }

    /// <summary>Puts the node where the box belongs.</summary>
    public void Place()
    {
        var anchor = anchorMin + (anchorMax - anchorMin) * pivot;
        Node.LocalPosition2D = (anchor - ParentPivot) * ParentSize + offset;
        foreach (var child in Node.Children) child.Get<Box>()?.Place();
    }
}
