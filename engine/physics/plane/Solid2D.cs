using System.Numerics;
using Solver = nkast.Aether.Physics2D.Dynamics;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>
/// A body as the solver knows it, or a solid collider that belongs to none. What moves by itself leads its node; what the game
/// moves follows its node, at the speed that this takes, and so pushes and carries what it meets.
/// </summary>
sealed class Solid2D
{
    /// <summary>Metres a second. What the game moves faster jumps there and pushes nothing along.</summary>
    const float FastestPush = 30;

    readonly Body2D? body;
    (Moves, float, bool, bool) lastMake;
    Vector2 lastPull;
    bool wasLeading;
    Pose at;
    Pose before;
    Pose seen;
    Pose now;
    Matrix4x4 place;

    public Solid2D(Node node, Body2D? body, Solver.World solver)
    {
        (Node, this.body) = (node, body);
        Scale = node.GetAbove<Canvas>() ? 0.01f : 1;
        before = seen = Now;
        Core = solver.CreateBody(ToSolver(seen.Place), seen.Turn, body ? Solver.BodyType.Kinematic : Solver.BodyType.Static);
    }

    public Node Node { get; }
    public Solver.Body Core { get; }

    /// <summary>The solver's metres for one unit: it is at its best with things of about a metre.</summary>
    public float Scale { get; }

    /// <summary>Whether colliders came, went or changed their shape.</summary>
    public bool IsReshaped { private get; set; } = true;

    /// <summary>Where the node is; reckoned anew only when it was moved.</summary>
    Pose Now
    {
        get
        {
            if (place != Node.ToWorld) (place, now) = (Node.ToWorld, Pose.Of(Node));
            return now;
        }
    }

    bool IsLeading => body && body.IsRunning && (body.Moves == Moves.Freely || body.Velocity != Vector2.Zero || body.Spin != 0);

    /// <summary>How many nodes are above this one. Parents are placed first, since they take their children along.</summary>
    public int Depth { get; private set; }

    public void Measure()
    {
        Depth = 0;
        for (var above = Node.Parent; above; above = above.Parent) Depth++;
    }

    /// <summary>Takes over what the game did to the node.</summary>
    public void Look()
    {
        if (IsLeading) Take(Now);
    }

    /// <summary>Before the steps of a frame, the node stands where the body truly is.</summary>
    public void Settle()
    {
        if (IsLeading) Place(at);
        else (before, seen, wasLeading) = (seen, Now, false);
    }

    /// <summary>Puts the node between the last two steps.</summary>
    public void Show(float stepShare)
    {
        if (IsLeading) Place(Pose.Between(before, at, stepShare));
    }

    /// <summary>Gives the solver the motion of the coming step.</summary>
    public void Prepare(float seconds, float frameShare, Vector2 gravity)
    {
        if (body) Weigh(body);
        if (IsLeading)
        {
            Take(Now);
            Drive(body!, seconds, gravity / Scale * body!.GravityScale);
            return;
        }
        if (Now != seen) before = seen = now;
        Draw(Pose.Between(before, seen, frameShare), seconds);
    }

    /// <summary>Takes over what the solver made of it.</summary>
    public void Finish()
    {
        if (!IsLeading) return;
        (before, at) = (at, new Pose(FromSolver(Core.Position), Core.Rotation));
        if (body!.Moves == Moves.Freely) body.Take(FromSolver(Core.LinearVelocity), Core.AngularVelocity * Angles.Degrees);
        Place(at);
    }

    public SolverVector ToSolver(Vector2 vector) => new(vector.X * Scale, vector.Y * Scale);
    public Vector2 FromSolver(SolverVector vector) => new Vector2(vector.X, vector.Y) / Scale;

    void Place(Pose pose)
    {
        Pose.Move(Node, Now, pose);
        (place, now, seen) = (Node.ToWorld, pose, pose);
    }

    /// <summary>The game's word counts, for each of x, y and the turn that it changed.</summary>
    void Take(Pose now)
    {
        if (!wasLeading) before = at = now;
        else if (now == seen) return;
        (before, at) = (before.Follow(seen, now), at.Follow(seen, now));
        (seen, wasLeading) = (now, true);
        Jump(at);
    }

    /// <summary>Moves the solver's body at once and wakes what it touched.</summary>
    void Jump(Pose pose)
    {
        for (var touch = Core.ContactList; touch != null; touch = touch.Next) touch.Other.Awake = true;
        Core.SetTransform(ToSolver(pose.Place), pose.Turn);
        Core.Awake = true;
    }

    void Drive(Body2D body, float seconds, Vector2 pull)
    {
        if (body.Moves == Moves.Freely)
        {
            if (pull != lastPull) Core.Awake = true;
            lastPull = pull;
            if (!Core.Awake && !body.IsStirred) return;
            body.Accelerate(seconds, pull, Core.Inertia / (Scale * Scale));
        }
        Core.LinearVelocity = ToSolver(body.Velocity);
        Core.AngularVelocity = body.Spin * Angles.Radians;
    }

    /// <summary>Draws the solver's body after the node.</summary>
    void Draw(Pose target, float seconds)
    {
        var way = ToSolver(target.Place) - Core.Position;
        var turn = MathF.IEEERemainder(target.Turn - Core.Rotation, MathF.Tau);
        var isStill = way.Length() < 1e-5f && MathF.Abs(turn) < 1e-5f;
        var isJump = way.Length() > FastestPush * seconds || MathF.Abs(turn) > 1;
        if (isJump) Jump(target);
        if (!isStill && Core.BodyType == Solver.BodyType.Static) Core.BodyType = Solver.BodyType.Kinematic;
        if (isStill && Core.LinearVelocity == SolverVector.Zero && Core.AngularVelocity == 0) return;
        Core.LinearVelocity = isStill || isJump ? SolverVector.Zero : way / seconds;
        Core.AngularVelocity = isStill || isJump ? 0 : turn / seconds;
    }

    /// <summary>Brings the solver's body in line with what the game says of it.</summary>
    void Weigh(Body2D body)
    {
        var make = (body.Moves, body.Mass, body.CanTurn, body.IsFast);
        if (make == lastMake && !IsReshaped) return;
        (lastMake, IsReshaped) = (make, false);
        Core.BodyType = body.Moves == Moves.Freely ? Solver.BodyType.Dynamic : Solver.BodyType.Kinematic;
        Core.IsBullet = body.IsFast;
        Core.FixedRotation = !body.CanTurn;
        Core.ResetMassData();
        if (body.Moves != Moves.Freely) return;
        var inertia = Core.FixtureList.Count > 0 ? Core.Inertia / Core.Mass : Scale * Scale / 8;
        Core.Mass = body.Mass;
        if (body.CanTurn) Core.Inertia = inertia * body.Mass;
    }
}
