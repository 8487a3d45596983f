namespace Whale.Tests;

/// <summary>Measures how large an object appears on the screen, in screen points.</summary>
static class SizeOnScreen
{
    /// <summary>Returns the size of a widget, or else that of the node's collider, or else that of its picture.</summary>
    public static Vector2 Of(Node node)
    {
        if (node.Get<Box>() is { } widget)
        {
            var corner = widget.LocalToScreen(widget.Corner);
            var oppositeCorner = widget.LocalToScreen(widget.Corner + widget.Size);
            return Vector2.Abs(oppositeCorner - corner);
        }

        var (min, max) = BoundsOf(node);
        // On a canvas, positions are screen points already.
        if (node.GetInParents<Canvas>()) return (max - min).XY();
        var viewport = node.World.Viewport;
        return Vector2.Abs(viewport.WorldToScreen(max) - viewport.WorldToScreen(min));
    }

    static (Vector3 Min, Vector3 Max) BoundsOf(Node node)
    {
        if (node.GetInChildren<Collider>() is { } collider) return (collider.Bounds.Min, collider.Bounds.Max);
        if (node.GetInChildren<Drawable>() is not { } drawable) return default;
        var center = drawable.Node.Position;
        var halfSize = new Vector3(drawable.Size / 2, 0);
        return (center - halfSize, center + halfSize);
    }
}
