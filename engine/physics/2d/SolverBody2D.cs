using Solver = nkast.Aether.Physics2D.Dynamics;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>A body in the 2D solver. The node keeps its z position and its rotations about x and y.</summary>
sealed class SolverBody2D : SolverBody
{
    /// <summary>Rotations of the node about x and y.</summary>
    Quaternion tilt;

    float nodeZ;

    public SolverBody2D(Node node, Body? body, Solver.World solver) : base(node, body)
    {
        MetresPerUnit = node.GetInParents<Canvas>() ? 1 / Physics2D.CanvasUnitsPerMetre : 1;
        Body = solver.CreateBody(bodyType: body ? Solver.BodyType.Kinematic : Solver.BodyType.Static);
        SolverPose = NodePose;
    }

    public override float MetresPerUnit { get; }

    public Solver.Body Body { get; }

    public override bool IsEnabled
    {
        set => Body.Enabled = value;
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

    protected override bool IsAwake => Body.Awake;

    protected override Pose SolverPose
    {
        get
        {
            var position = new Vector3(Body.Position.X / MetresPerUnit, Body.Position.Y / MetresPerUnit, nodeZ);
            return new Pose(position, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Body.Rotation) * tilt);
        }
        set
        {
            var angle = AngleOf(value.Rotation);
            tilt = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -angle) * value.Rotation;
            nodeZ = value.Position.Z;

            for (var touch = Body.ContactList; touch != null; touch = touch.Next) touch.Other.Awake = true;
            Body.SetTransform(ToSolver(value.Position), angle);
            Body.Awake = true;
        }
    }

    protected override (Vector3 Linear, Vector3 Angular) Velocity
    {
        get
        {
            var linear = new Vector3(Body.LinearVelocity.X, Body.LinearVelocity.Y, 0) / MetresPerUnit;
            return (linear, new Vector3(0, 0, Body.AngularVelocity));
        }
        set
        {
            // The solver never moves static bodies.
            if (value != default && Body.BodyType == Solver.BodyType.Static) Body.BodyType = Solver.BodyType.Kinematic;
            Body.LinearVelocity = ToSolver(value.Linear);
            Body.AngularVelocity = value.Angular.Z;
        }
    }

    protected override void ApplyForce(Vector3 force, Vector3 torque)
    {
        Body.ApplyForce(ToSolver(force));
        Body.ApplyTorque(torque.Z * MetresPerUnit * MetresPerUnit);
    }

    protected override void Configure(Body body)
    {
        Body.BodyType = body.Type == BodyType.Dynamic ? Solver.BodyType.Dynamic : Solver.BodyType.Kinematic;
        Body.IsBullet = body.IsContinuous;
        Body.LinearDamping = body.Damping;
        Body.AngularDamping = body.AngularDamping;
        Body.FixedRotation = !body.CanRotate;
        Body.ResetMassData();
        if (body.Type != BodyType.Dynamic) return;

        // The solver has computed a mass from the size of the shapes. The body's own mass replaces it, and the inertia changes in
        // proportion. A body without shapes rotates like a disc with a diameter of one unit.
        var hasShapes = Body.FixtureList.Count > 0;
        var inertiaPerMass = hasShapes ? Body.Inertia / Body.Mass : MetresPerUnit * MetresPerUnit / 8;
        Body.Mass = body.Mass;
        if (body.CanRotate) Body.Inertia = inertiaPerMass * body.Mass;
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
