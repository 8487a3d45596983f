using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Whale.Engine;

sealed class SolverShape3D : SolverShape
{
    /// <summary>The shape is replaced if the collider's offset (in units) or rotation (in radians) has changed by this much.</summary>
    const float Tolerance = 0.002f;

    readonly Collider3D collider;
    readonly SolverBody3D solverBody;

    /// <summary>Pose of the collider in the body's local space when the shape was created.</summary>
    readonly Pose createdPose;

    readonly TransformedShape shape;

    public SolverShape3D(Collider3D collider, SolverBody3D solverBody, RigidBodyShape colliderShape) : base(solverBody)
    {
        this.collider = collider;
        this.solverBody = solverBody;
        createdPose = solverBody.ToLocal(collider.Pose);
        shape = new TransformedShape(colliderShape, createdPose.Position, JMatrix.CreateFromQuaternion(createdPose.Rotation));
        solverBody.Add(shape, collider);
    }

    public override void Remove() => solverBody.Remove(shape);

    protected override bool IsInPlace
    {
        get
        {
            var (offset, turn) = createdPose.DifferenceTo(solverBody.ToLocal(collider.Pose));
            var radians = turn.Length();
            return offset.Length() + radians < Tolerance;
        }
    }
}
