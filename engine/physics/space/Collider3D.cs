using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Whale.Engine;

/// <summary>A shape in space.</summary>
public abstract class Collider3D : Collider
{
    /// <summary>How far two things may reach into each other and still lie side by side.</summary>
    const float Slack = 0.001f;

    RigidBodyShape form = null!;
    Vector3 scale;

    /// <summary>From the node to the middle of the shape, in the node's units.</summary>
    public Vector3 Offset
    {
        get;
        set => Reshape(ref field, value);
    }

    /// <summary>Where the middle of the shape lies in the world.</summary>
    internal Pose Pose { get; private set; }

    private protected override Physics Physics => World.Physics3D;

    /// <summary>The shape at the size that the node's scale gives it.</summary>
    private protected abstract RigidBodyShape Draw(Vector3 scale);

    private protected override Bounds Lay(ref bool isReshaped)
    {
        Pose = new Pose(Vector3.Transform(Offset, Node.ToWorld), Node.Rotation);
        isReshaped |= Vector3.Distance(scale, Node.Scale) > 1e-4f;
        if (isReshaped) (scale, form) = (Node.Scale, Draw(Vector3.Max(Vector3.Abs(Node.Scale), new Vector3(1e-3f))));
        form.CalculateBoundingBox(Pose.Turn, Pose.Place, out var box);
        return new Bounds(box.Min, box.Max);
    }

    private protected override Hull MakeHull(Solid solid) => new Hull3D(this, (Solid3D)solid, form);

    internal override bool Overlaps(Collider other, Vector3 shift, out Vector3 point, out Vector3 normal)
    {
        var one = (Collider3D)other;
        var overlaps = NarrowPhase.MprEpa(form, one.form, Pose.Turn, one.Pose.Turn, Pose.Place + shift, one.Pose.Place,
            out var mine, out var others, out var way, out var depth);
        (point, normal) = ((mine + others) * 0.5f, -way);
        return overlaps && depth > Slack;
    }

    internal override bool Covers(Vector3 point) =>
        NarrowPhase.PointTest(form, JMatrix.CreateFromQuaternion(Pose.Turn), Pose.Place, point);

    internal override float? DistanceAlong(Ray sight)
    {
        Follow();
        return NarrowPhase.RayCast(form, Pose.Turn, Pose.Place, sight.From, sight.Direction, out var distance, out _) ? distance : null;
    }
}
