using Solver = nkast.Aether.Physics2D.Dynamics;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>Something solid in the plane. A turn out of the plane stays with the node.</summary>
sealed class Solid2D : Solid
{
    Quaternion tilt;
    float depth;

    public Solid2D(Node node, Body? body, Solver.World solver) : base(node, body)
    {
        Scale = node.GetAbove<Canvas>() ? 1 / Physics2D.CanvasMetre : 1;
        Body = solver.CreateBody(bodyType: body ? Solver.BodyType.Kinematic : Solver.BodyType.Static);
        Core = Now;
    }

    public override float Scale { get; }

    public Solver.Body Body { get; }

    public override bool IsOn
    {
        set => Body.Enabled = value;
    }

    protected override bool IsAwake => Body.Awake;

    protected override Pose Core
    {
        get => new(
            new Vector3(Body.Position.X / Scale, Body.Position.Y / Scale, depth),
            Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Body.Rotation) * tilt);
        set
        {
            var angle = AngleOf(value.Turn);
            (depth, tilt) = (value.Place.Z, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -angle) * value.Turn);
            for (var touch = Body.ContactList; touch != null; touch = touch.Next) touch.Other.Awake = true;
            Body.SetTransform(ToSolver(value.Place), angle);
            Body.Awake = true;
        }
    }

    protected override (Vector3 Way, Vector3 Turn) Motion
    {
        get => (new Vector3(Body.LinearVelocity.X, Body.LinearVelocity.Y, 0) / Scale, new Vector3(0, 0, Body.AngularVelocity));
        set
        {
            if (value != default && Body.BodyType == Solver.BodyType.Static) Body.BodyType = Solver.BodyType.Kinematic;
            Body.LinearVelocity = ToSolver(value.Way);
            Body.AngularVelocity = value.Turn.Z;
        }
    }

    protected override void Press(Vector3 force, Vector3 torque)
    {
        Body.ApplyForce(ToSolver(force));
        Body.ApplyTorque(torque.Z * Scale * Scale);
    }

    protected override void Make(Body body)
    {
        Body.BodyType = body.Moves == Moves.Freely ? Solver.BodyType.Dynamic : Solver.BodyType.Kinematic;
        Body.IsBullet = body.IsFast;
        (Body.LinearDamping, Body.AngularDamping) = (body.Damping, body.SpinDamping);
        Body.FixedRotation = !body.CanTurn;
        Body.ResetMassData();
        if (body.Moves != Moves.Freely) return;
        var inertia = Body.FixtureList.Count > 0 ? Body.Inertia / Body.Mass : Scale * Scale / 8;
        Body.Mass = body.Mass;
        if (body.CanTurn) Body.Inertia = inertia * body.Mass;
    }

    /// <summary>From the world to the solid's own metres.</summary>
    public Matrix3x2 FromWorld => Matrix3x2.CreateTranslation(-Now.Place.XY())
        * Matrix3x2.CreateRotation(-AngleOf(Now.Turn)) * Matrix3x2.CreateScale(Scale);

    static float AngleOf(Quaternion turn) =>
        MathF.Atan2(2 * (turn.X * turn.Y + turn.Z * turn.W), 1 - 2 * (turn.Y * turn.Y + turn.Z * turn.Z));

    SolverVector ToSolver(Vector3 vector) => new(vector.X * Scale, vector.Y * Scale);
}
