namespace Whale.Engine;

/// <summary>A disc. Without a radius of its own it fits into the node's picture.</summary>
public sealed class CircleCollider : Collider2D
{
    public float Radius
    {
        get => field > 0 ? field : MathF.Min(PictureSize.X, PictureSize.Y) / 2;
        set => SetShape(ref field, value);
    }

    private protected override ConvexShape[] CreateShapes() => [new([Center], Radius)];
}
