using Jitter2.Collision.Shapes;

namespace Whale.Engine;

public sealed class BoxCollider3D : Collider3D
{
    /// <summary>Width, height and depth.</summary>
    public Vector3 Size
    {
        get;
        set => SetShapeProperty(ref field, value);
    } = Vector3.One;

    private protected override RigidBodyShape CreateShape(Vector3 scale) => new BoxShape(Size * scale);
}
