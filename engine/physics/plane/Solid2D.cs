using System.Numerics;
using Solver = nkast.Aether.Physics2D.Dynamics;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>Something solid in the plane. A turn out of the plane stays with the node.</summary>
sealed class Solid2D : Solid
{
    readonly Solver.Body core;
    Quaternion tilt;
    float depth;

    public Solid2D(Node node, Body? body, Solver.World solver) : base(node, body)
    {
        Scale = node.GetAbove<Canvas>() ? 1 / Physics2D.CanvasMetre : 1;
        core = solver.CreateBody(bodyType: body ? Solver.BodyType.Kinematic : Solver.BodyType.Static);
        core.Tag = this;
        Core = Now;
    }

    public override float Scale { get; }

    public Solver.Body Body => core;

    public override bool IsOn
    {
        set => core.Enabled = value;
    }

    protected override bool IsAwake => core.Awake;

    protected override Pose Core
    {
        get => new(
            new Vector3(core.Position.X / Scale, core.Position.Y / Scale, depth),
            Quaternion.CreateFromAxisAngle(Vector3.UnitZ, core.Rotation) * tilt);
        set
        {
            var angle = AngleOf(value.Turn);
            (depth, tilt) = (value.Place.Z, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -angle) * value.Turn);
            for (var touch = core.ContactList; touch != null; touch = touch.Next) touch.Other.Awake = true;
            core.SetTransform(ToSolver(value.Place), angle);
            core.Awake = true;
        }
    }

    protected override (Vector3 Way, Vector3 Turn) Motion
    {
        get => (new Vector3(core.LinearVelocity.X, core.LinearVelocity.Y, 0) / Scale, new Vector3(0, 0, core.AngularVelocity));
        set
        {
            if (value != default && core.BodyType == Solver.BodyType.Static) core.BodyType = Solver.BodyType.Kinematic;
            core.LinearVelocity = ToSolver(value.Way);
            core.AngularVelocity = value.Turn.Z;
        }
    }

    protected override void Press(Vector3 force, Vector3 torque)
    {
        core.ApplyForce(ToSolver(force));
        core.ApplyTorque(torque.Z * Scale * Scale);
    }

    protected override void Make(Body body)
    {
        core.BodyType = body.Moves == Moves.Freely ? Solver.BodyType.Dynamic : Solver.BodyType.Kinematic;
        core.IsBullet = body.IsFast;
        (core.LinearDamping, core.AngularDamping) = (body.Damping, body.SpinDamping);
        core.FixedRotation = !body.CanTurn;
        core.ResetMassData();
        if (body.Moves != Moves.Freely) return;
        var inertia = core.FixtureList.Count > 0 ? core.Inertia / core.Mass : Scale * Scale / 8;
        core.Mass = body.Mass;
        if (body.CanTurn) core.Inertia = inertia * body.Mass;
    }

    /// <summary>From the world to the solid's own metres.</summary>
    public Matrix3x2 FromWorld => Matrix3x2.CreateTranslation(-Now.Place.XY())
        * Matrix3x2.CreateRotation(-AngleOf(Now.Turn)) * Matrix3x2.CreateScale(Scale);

    static float AngleOf(Quaternion turn) =>
        MathF.Atan2(2 * (turn.X * turn.Y + turn.Z * turn.W), 1 - 2 * (turn.Y * turn.Y + turn.Z * turn.Z));

    SolverVector ToSolver(Vector3 vector) => new(vector.X * Scale, vector.Y * Scale);
}
