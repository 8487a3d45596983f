using Jitter2.Collision.Shapes;

namespace Whale.Engine;

public sealed class SphereCollider : Collider3D
{
    public float Radius
    {
        get;
        set => SetShapeProperty(ref field, value);
    } = 0.5f;

    private protected override RigidBodyShape CreateShape(Vector3 scale)
    {
        var largestScale = MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
        return new SphereShape(Radius * largestScale);
    }
}
