using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Whale.Engine;

public abstract class Collider3D : Collider
{
    /// <summary>Colliders only count as touching if they overlap by more than this many metres.</summary>
    const float Slack = 0.001f;

    RigidBodyShape shape = null!;
    Vector3 scale;

    /// <summary>Offset from the node to the centre of the shape, in the node's local space.</summary>
    public Vector3 Offset
    {
        get;
        set => SetShape(ref field, value);
    }

    /// <summary>Position and rotation of the shape's centre in the world.</summary>
    internal Pose Pose { get; private set; }

    private protected override Physics Physics => World.Physics3D;

    /// <summary>Creates the shape, enlarged by the scale of its node.</summary>
    private protected abstract RigidBodyShape CreateShape(Vector3 scale);

    private protected override Bounds UpdateBounds(ref bool isReshaped)
    {
        Pose = new Pose(Vector3.Transform(Offset, Node.LocalToWorld), Node.Rotation);
        isReshaped |= Vector3.Distance(scale, Node.Scale) > 1e-4f;
        if (isReshaped) (scale, shape) = (Node.Scale, CreateShape(Vector3.Max(Vector3.Abs(Node.Scale), new Vector3(1e-3f))));
        shape.CalculateBoundingBox(Pose.Rotation, Pose.Position, out var box);
        return new Bounds(box.Min, box.Max);
    }

    private protected override SolverShape MakeSolverShape(SolverBody solverBody) => new SolverShape3D(this, (SolverBody3D)solverBody, shape);

    internal override bool Overlaps(Collider other, Vector3 shift, out Vector3 point, out Vector3 normal)
    {
        var item = (Collider3D)other;
        var overlaps = NarrowPhase.MprEpa(shape, item.shape, Pose.Rotation, item.Pose.Rotation, Pose.Position + shift, item.Pose.Position,
            out var mine, out var others, out var direction, out var depth);
        (point, normal) = ((mine + others) * 0.5f, -direction);
        return overlaps && depth > Slack;
    }

    internal override bool ContainsPoint(Vector3 point) =>
        NarrowPhase.PointTest(shape, JMatrix.CreateFromQuaternion(Pose.Rotation), Pose.Position, point);

    internal override float? DistanceAlong(Ray ray)
    {
        UpdateFromNode();
        return NarrowPhase.RayCast(shape, Pose.Rotation, Pose.Position, ray.From, ray.Direction, out var distance, out _) ? distance : null;
    }
}
