namespace Whale.Engine;

/// <summary>
/// A line through several points, such as hilly ground. It has no inside. To close it, repeat the first point at the end.
/// </summary>
public sealed class EdgeCollider : Collider2D
{
    public Vector2[] Points
    {
        get;
        set => SetShapeProperty(ref field, value);
    } = [];

    private protected override ConvexShape[] CreateParts()
    {
        if (Points.Length == 0) return [];
        var lines = new ConvexShape[Points.Length - 1];
        for (var i = 0; i < lines.Length; i++) lines[i] = new ConvexShape([OffsetFromNode + Points[i], OffsetFromNode + Points[i + 1]]);
        return lines;
    }
}
