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

    /// <summary>
    /// Position of the axle in the local space of the other body, the vehicle. It stays the same if the joint is created again.
    /// </summary>
    SolverVector? axlePosition;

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
        joint ??= CreateJoint();
        var vehicle = joint.BodyA;
        var wheel = joint.BodyB;
        wheel.Enabled = vehicle.Enabled;
        joint.MotorEnabled = IsMotorOn;
        joint.MotorSpeed = MotorSpeed * Angles.ToRadians;
        joint.MaxMotorTorque = MotorTorque;
        joint.Frequency = SpringRate;
        joint.DampingRatio = SpringDamping;
    }

    SolverJoint CreateJoint()
    {
        var wheel = NearestSolverBody(Node);
        var vehicle = NearestSolverBody(Node.Parent!);
        axlePosition ??= vehicle.GetLocalPoint(wheel.Position);
        var anchor = vehicle.GetWorldPoint(axlePosition.Value);
        var springDirection = vehicle.GetWorldVector(new SolverVector(0, 1));
        var joint = new SolverJoint(vehicle, wheel, anchor, springDirection, useWorldCoordinates: true)
        {
            // The constructor has derived this from the anchor. But the wheel turns about its centre, even if the spring has just moved it
            // away from there.
            LocalAnchorB = SolverVector.Zero,
        };
        wheel.World.Add(joint);
        return joint;
    }

    /// <summary>Returns the body of a node or of its nearest parent that has one.</summary>
    static nkast.Aether.Physics2D.Dynamics.Body NearestSolverBody(Node node)
    {
        var body = node.GetInParents<Body2D>()!;
        return ((SolverBody2D)body.SolverBody).AetherBody;
    }

    protected internal override void OnDisable()
    {
        if (joint == null) return;
        // A destroyed body has no world. The solver has removed the joint together with it.
        var solver = joint.BodyA.World;
        if (solver != null && joint.BodyB.World != null) solver.Remove(joint);
        joint = null;
    }
}
