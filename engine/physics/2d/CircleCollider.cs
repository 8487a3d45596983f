namespace Whale.Engine;

/// <summary>A circle. By default, it is the largest one that fits into the node's drawable or box.</summary>
public sealed class CircleCollider : Collider2D
{
    public float Radius
    {
        get => field > 0 ? field : MathF.Min(PictureSize.X, PictureSize.Y) / 2;
        set => SetShapeProperty(ref field, value);
    }

    private protected override ConvexShape[] CreateParts() => [new ConvexShape([OffsetFromNode], Radius)];
}
