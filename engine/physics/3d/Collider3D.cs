using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Whale.Engine;

public abstract class Collider3D : Collider
{
    /// <summary>Colliders only count as touching if they overlap by more than this many metres.</summary>
    const float Slack = 0.001f;

    /// <summary>The solver can't use flat shapes, so a node with a scale of 0 counts as having this scale.</summary>
    const float MinScale = 1e-3f;

    /// <summary>The scale of a node has to change by more than this, or its shape stays the same.</summary>
    const float ScaleTolerance = 1e-4f;

    RigidBodyShape shape = null!;

    /// <summary>Scale of the node for which the shape was created.</summary>
    Vector3 shapeScale;

    /// <summary>Offset from the node to the centre of the shape, in the node's local space.</summary>
    public Vector3 Offset
    {
        get;
        set => SetShapeProperty(ref field, value);
    }

    /// <summary>Position and rotation of the shape's centre in the world.</summary>
    internal Pose Pose { get; private set; }

    private protected override Physics Physics => World.Physics3D;

    private protected override void UpdateShape(out Bounds bounds)
    {
        Pose = new Pose(Vector3.Transform(Offset, Node.LocalToWorld), Node.Rotation);
        // UpdateFromNode, which has called this method, sets IsReshaped to false again.
        if (Vector3.Distance(shapeScale, Node.Scale) > ScaleTolerance) IsReshaped = true;
        if (IsReshaped)
        {
            shapeScale = Node.Scale;
            shape = CreateShape(Vector3.Max(Vector3.Abs(shapeScale), new Vector3(MinScale)));
        }
        shape.CalculateBoundingBox(Pose.Rotation, Pose.Position, out var box);
        bounds = new Bounds(box.Min, box.Max);
    }

    /// <summary>Creates the shape, enlarged by the scale of its node.</summary>
    private protected abstract RigidBodyShape CreateShape(Vector3 scale);

    private protected override SolverShape MakeSolverShape(SolverBody solverBody) =>
        new SolverShape3D(this, (SolverBody3D)solverBody, shape);

    // ---- Queries ----

    internal override bool Overlaps(Collider other, Vector3 ownShift, out Vector3 point, out Vector3 normalFromOther)
    {
        var otherCollider = (Collider3D)other;
        var overlaps = NarrowPhase.MprEpa(
            shape, otherCollider.shape,
            Pose.Rotation, otherCollider.Pose.Rotation,
            Pose.Position + ownShift, otherCollider.Pose.Position,
            out var ownPoint, out var otherPoint, out var normalToOther, out var depth);
        point = (ownPoint + otherPoint) * 0.5f;
        normalFromOther = -normalToOther;
        return overlaps && depth > Slack;
    }

    internal override bool IsInShape(Vector3 point) =>
        NarrowPhase.PointTest(shape, JMatrix.CreateFromQuaternion(Pose.Rotation), Pose.Position, point);

    private protected override float? FindDistance(Ray pointerRay)
    {
        var isHit = NarrowPhase.RayCast(
            shape, Pose.Rotation, Pose.Position, pointerRay.From, pointerRay.Direction, out var distance, out _);
        return isHit ? distance : null;
    }

    private protected override IEnumerable<Vector3[]> CreateOutlines() =>
        Outlines3D.Of(shape).Select(outline => Array.ConvertAll(outline, ToWorld));

    Vector3 ToWorld(Vector3 pointInShape) => Pose.Position + Vector3.Transform(pointInShape, Pose.Rotation);
}
