namespace Whale.Engine;

/// <summary>A line through points, such as a hilly ground. It has no inside; end where it starts to close it.</summary>
public sealed class EdgeCollider : Collider2D
{
    public Vector2[] Points
    {
        get;
        set => Reshape(ref field, value);
    } = [];

    private protected override Outline[] Draw() => [.. Points.Zip(Points.Skip(1), (from, to) => new Outline([Middle + from, Middle + to]))];
}
