using Solver = nkast.Aether.Physics2D.Dynamics;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>A body in the 2D solver. The node keeps its z position and its rotations about x and y.</summary>
sealed class SolverBody2D : SolverBody
{
    Quaternion tilt;
    float depth;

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

    protected override bool IsAwake => Body.Awake;

    protected override Pose SolverPose
    {
        get => new(
            new Vector3(Body.Position.X / MetresPerUnit, Body.Position.Y / MetresPerUnit, depth),
            Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Body.Rotation) * tilt);
        set
        {
            var angle = AngleOf(value.Rotation);
            (depth, tilt) = (value.Position.Z, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -angle) * value.Rotation);
            for (var touch = Body.ContactList; touch != null; touch = touch.Next) touch.Other.Awake = true;
            Body.SetTransform(ToSolver(value.Position), angle);
            Body.Awake = true;
        }
    }

    protected override (Vector3 Direction, Vector3 Turn) Velocity
    {
        get => (new Vector3(Body.LinearVelocity.X, Body.LinearVelocity.Y, 0) / MetresPerUnit, new Vector3(0, 0, Body.AngularVelocity));
        set
        {
            if (value != default && Body.BodyType == Solver.BodyType.Static) Body.BodyType = Solver.BodyType.Kinematic;
            Body.LinearVelocity = ToSolver(value.Direction);
            Body.AngularVelocity = value.Turn.Z;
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
        (Body.LinearDamping, Body.AngularDamping) = (body.Damping, body.AngularDamping);
        Body.FixedRotation = !body.CanRotate;
        Body.ResetMassData();
        if (body.Type != BodyType.Dynamic) return;
        var inertia = Body.FixtureList.Count > 0 ? Body.Inertia / Body.Mass : MetresPerUnit * MetresPerUnit / 8;
        Body.Mass = body.Mass;
        if (body.CanRotate) Body.Inertia = inertia * body.Mass;
    }

    /// <summary>Matrix from world space to the body's local space, in metres.</summary>
    public Matrix3x2 FromWorld => Matrix3x2.CreateTranslation(-NodePose.Position.XY())
        * Matrix3x2.CreateRotation(-AngleOf(NodePose.Rotation)) * Matrix3x2.CreateScale(MetresPerUnit);

    static float AngleOf(Quaternion rotation) =>
        MathF.Atan2(2 * (rotation.X * rotation.Y + rotation.Z * rotation.W), 1 - 2 * (rotation.Y * rotation.Y + rotation.Z * rotation.Z));

    SolverVector ToSolver(Vector3 vector) => new(vector.X * MetresPerUnit, vector.Y * MetresPerUnit);
}
