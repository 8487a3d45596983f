using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Whale.Engine;

sealed class Hull3D : Hull
{
    readonly Collider3D collider;
    readonly Solid3D solid;
    readonly Pose place;
    readonly TransformedShape shape;

    public Hull3D(Collider3D collider, Solid3D solid, RigidBodyShape form) : base(solid)
    {
        (this.collider, this.solid) = (collider, solid);
        place = solid.Inside(collider.Pose);
        shape = new TransformedShape(form, place.Place, JMatrix.CreateFromQuaternion(place.Turn));
        solid.Add(shape, collider);
    }

    public override void Remove() => solid.Remove(shape);

    protected override bool IsInPlace
    {
        get
        {
            var (way, turn) = place.To(solid.Inside(collider.Pose));
            return way.Length() + turn.Length() < 0.002f;
        }
    }
}
