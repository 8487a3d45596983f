using SolverJoint = nkast.Aether.Physics2D.Dynamics.Joints.WheelJoint;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>
/// Attaches this node's body as a wheel to the nearest body above it in the tree. The wheel has a spring, and is driven by its motor or
/// rolls freely. It stands still while the other body is disabled.
/// </summary>
public sealed class WheelJoint : Component
{
    SolverJoint? joint;
    SolverVector? axle;

    public bool IsMotorOn { get; set; }

    /// <summary>Degrees per second, counter-clockwise. With a negative speed, the wheel rolls to the right.</summary>
    public float MotorSpeed { get; set; }

    /// <summary>Maximum torque of the motor.</summary>
    public float MotorTorque { get; set; } = 10000;

    /// <summary>Frequency of the spring in hertz. The higher it is, the stiffer the spring.</summary>
    public float SpringRate { get; set; } = 2;

    /// <summary>Damping ratio of the spring. At 1, the spring comes to rest without oscillating.</summary>
    public float SpringDamping { get; set; } = 0.7f;

    protected internal override void OnFixedUpdate()
    {
        joint ??= Join();
        joint.BodyB.Enabled = joint.BodyA.Enabled;
        (joint.MotorEnabled, joint.MotorSpeed, joint.MaxMotorTorque) = (IsMotorOn, MotorSpeed * Angles.ToRadians, MotorTorque);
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
