namespace Whale.Engine;

/// <summary>
/// A line through several points, such as hilly ground. It has no inside. To close it, repeat the first point at the end.
/// </summary>
public sealed class EdgeCollider : Collider2D
{
    public Vector2[] Points
    {
        get;
        set => SetShape(ref field, value);
    } = [];

    private protected override ConvexShape[] CreateShapes() => [.. Points.Zip(Points.Skip(1), (from, to) => new ConvexShape([Center + from, Center + to]))];
}
