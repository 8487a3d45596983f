using SolverJoint = nkast.Aether.Physics2D.Dynamics.Joints.WheelJoint;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>
/// Holds a wheel, the body of its own node, to the next body above: on a spring, and turning freely or by its motor. Where that
/// body is switched off, the wheel stands still with it.
/// </summary>
public sealed class WheelJoint : Component
{
    SolverJoint? joint;
    SolverVector? axle;

    public bool IsMotorOn { get; set; }

    /// <summary>Degrees a second. A negative speed drives to the right.</summary>
    public float MotorSpeed { get; set; }

    /// <summary>The most that the motor may do to reach its speed.</summary>
    public float MotorTorque { get; set; } = 10000;

    /// <summary>How often the spring swings in a second: the more, the harder.</summary>
    public float SpringRate { get; set; } = 2;

    /// <summary>At 1 the spring doesn't swing on.</summary>
    public float SpringDamping { get; set; } = 0.7f;

    protected internal override void OnFixedUpdate()
    {
        joint ??= Join();
        joint.BodyB.Enabled = joint.BodyA.Enabled;
        (joint.MotorEnabled, joint.MotorSpeed, joint.MaxMotorTorque) = (IsMotorOn, MotorSpeed * Angles.Radians, MotorTorque);
        (joint.Frequency, joint.DampingRatio) = (SpringRate, SpringDamping);
    }

    protected internal override void OnDisable()
    {
        if (joint is { BodyA.World: { } solver, BodyB.World: not null }) solver.Remove(joint);
        joint = null;
    }

    static nkast.Aether.Physics2D.Dynamics.Body Core(Node node) => ((SolverBody2D)node.GetInParents<Body2D>()!.SolverBody).Body;

    SolverJoint Join()
    {
        var (wheel, frame) = (Core(Node), Core(Node.Parent!));
        var position = axle ??= frame.GetLocalPoint(wheel.Position);
        var joint = new SolverJoint(
            frame, wheel, frame.GetWorldPoint(position), frame.GetWorldVector(new SolverVector(0, 1)), useWorldCoordinates: true)
        {
            LocalAnchorB = SolverVector.Zero,
        };
        wheel.World.Add(joint);
        return joint;
    }
}
