namespace Whale.Engine;

/// <summary>A rectangle. By default, it has the size of the node's drawable or box.</summary>
public sealed class BoxCollider2D : Collider2D
{
    public Vector2 Size
    {
        get => field == default ? PictureSize : field;
        set => SetShapeProperty(ref field, value);
    }

    private protected override ConvexShape[] CreateParts()
    {
        var right = Size with { Y = 0 } / 2;
        var up = Size with { X = 0 } / 2;
        var center = OffsetFromNode;
        Vector2[] corners = [center - right - up, center + right - up, center + right + up, center - right + up];
        return [new ConvexShape(corners)];
    }
}
