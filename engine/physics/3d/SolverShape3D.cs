using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Whale.Engine;

sealed class SolverShape3D : SolverShape
{
    readonly Collider3D collider;
    readonly SolverBody3D solverBody;
    readonly Pose pose;
    readonly TransformedShape shape;

    public SolverShape3D(Collider3D collider, SolverBody3D solverBody, RigidBodyShape form) : base(solverBody)
    {
        (this.collider, this.solverBody) = (collider, solverBody);
        pose = solverBody.ToLocal(collider.Pose);
        shape = new TransformedShape(form, pose.Position, JMatrix.CreateFromQuaternion(pose.Rotation));
        solverBody.Add(shape, collider);
    }

    public override void Remove() => solverBody.Remove(shape);

    protected override bool IsInPlace
    {
        get
        {
            var (offset, turn) = pose.DifferenceTo(solverBody.ToLocal(collider.Pose));
            return offset.Length() + turn.Length() < 0.002f;
        }
    }
}
