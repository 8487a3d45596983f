using Solver = nkast.Aether.Physics2D.Dynamics;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>
/// A body in Aether, the library that solves 2D physics. The node keeps its z position and its rotations about x and y.
/// </summary>
sealed class SolverBody2D : SolverBody
{
    /// <summary>Rotations of the node about x and y.</summary>
    Quaternion tilt;

    float nodeZ;

    public SolverBody2D(Node node, Body? body, Solver.World solver) : base(node, body)
    {
        MetresPerUnit = node.GetInParents<Canvas>() ? 1 / Physics2D.CanvasUnitsPerMetre : 1;
        // Configure sets the final type of a body before the first step.
        AetherBody = solver.CreateBody(bodyType: body ? Solver.BodyType.Kinematic : Solver.BodyType.Static);
        SolverPose = NodePose;
    }

    public override float MetresPerUnit { get; }

    public Solver.Body AetherBody { get; }

    public override bool IsEnabled
    {
        set => AetherBody.Enabled = value;
    }

    /// <summary>Matrix from world space to the body's local space, in metres.</summary>
    public Matrix3x2 WorldToBody
    {
        get
        {
            var moveBack = Matrix3x2.CreateTranslation(-NodePose.Position.XY());
            var rotateBack = Matrix3x2.CreateRotation(-AngleOf(NodePose.Rotation));
            return moveBack * rotateBack * Matrix3x2.CreateScale(MetresPerUnit);
        }
    }

    protected override bool IsAwake => AetherBody.Awake;

    protected override Pose SolverPose
    {
        get
        {
            var position = new Vector3(AetherBody.Position.X / MetresPerUnit, AetherBody.Position.Y / MetresPerUnit, nodeZ);
            return new Pose(position, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, AetherBody.Rotation) * tilt);
        }
        set
        {
            var angle = AngleOf(value.Rotation);
            // Takes away the rotation about z, so that only those about x and y are left. The getter adds the body's current one.
            tilt = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -angle) * value.Rotation;
            nodeZ = value.Position.Z;

            // Whatever rests on the body has to fall if the body moves away.
            for (var touch = AetherBody.ContactList; touch != null; touch = touch.Next) touch.Other.Awake = true;
            AetherBody.SetTransform(ToSolver(value.Position), angle);
            AetherBody.Awake = true;
        }
    }

    protected override (Vector3 Linear, Vector3 Angular) Velocity
    {
        get
        {
            var linear = new Vector3(AetherBody.LinearVelocity.X, AetherBody.LinearVelocity.Y, 0) / MetresPerUnit;
            return (linear, new Vector3(0, 0, AetherBody.AngularVelocity));
        }
        set
        {
            // The solver never moves static bodies.
            if (value != default && AetherBody.BodyType == Solver.BodyType.Static) AetherBody.BodyType = Solver.BodyType.Kinematic;
            AetherBody.LinearVelocity = ToSolver(value.Linear);
            AetherBody.AngularVelocity = value.Angular.Z;
        }
    }

    protected override void ApplyForce(Vector3 force, Vector3 torque)
    {
        AetherBody.ApplyForce(ToSolver(force));
        // A torque is a force times a distance, and both are converted to metres.
        AetherBody.ApplyTorque(torque.Z * MetresPerUnit * MetresPerUnit);
    }

    protected override void Configure(Body body)
    {
        AetherBody.BodyType = body.Type == BodyType.Dynamic ? Solver.BodyType.Dynamic : Solver.BodyType.Kinematic;
        AetherBody.IsBullet = body.IsContinuous;
        AetherBody.LinearDamping = body.Damping;
        AetherBody.AngularDamping = body.AngularDamping;
        AetherBody.FixedRotation = !body.CanRotate;
        AetherBody.ResetMassData();
        if (body.Type != BodyType.Dynamic) return;

        // The solver has computed a mass from the size of the shapes. The body's own mass replaces it, and the inertia changes in
        // proportion. A body without shapes rotates like a disc with a diameter of one unit.
        var hasShapes = AetherBody.FixtureList.Count > 0;
        var discDiameter = 1 * MetresPerUnit;
        var inertiaPerMassOfDisc = discDiameter * discDiameter / 8;
        var inertiaPerMass = hasShapes ? AetherBody.Inertia / AetherBody.Mass : inertiaPerMassOfDisc;
        AetherBody.Mass = body.Mass;
        if (body.CanRotate) AetherBody.Inertia = inertiaPerMass * body.Mass;
    }

    /// <summary>Returns a rotation's angle about z, in radians.</summary>
    static float AngleOf(Quaternion rotation)
    {
        var sine = 2 * (rotation.X * rotation.Y + rotation.Z * rotation.W);
        var cosine = 1 - 2 * (rotation.Y * rotation.Y + rotation.Z * rotation.Z);
        return MathF.Atan2(sine, cosine);
    }

    SolverVector ToSolver(Vector3 vector) => new(vector.X * MetresPerUnit, vector.Y * MetresPerUnit);
}
