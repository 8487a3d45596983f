namespace Whale.Engine;

/// <summary>A line through points, such as a hilly ground. It has no inside; end where it starts to close it.</summary>
public sealed class EdgeCollider : Collider2D
{
    public Vector2[] Points
    {
        get;
        set => SetShape(ref field, value);
    } = [];

    private protected override ConvexShape[] CreateShapes() => [.. Points.Zip(Points.Skip(1), (from, to) => new ConvexShape([Center + from, Center + to]))];
}
