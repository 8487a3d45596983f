namespace Whale.Engine;

/// <summary>
/// A body as a solver knows it, or a solid collider that belongs to none. What moves by itself leads its node; what the game moves
/// follows its node, at the speed that this takes, and so pushes and carries what it meets.
/// <para>
/// In each frame all solids, parents before children, <see cref="Look"/> and then <see cref="Begin"/>. For each step they
/// <see cref="Prepare"/> the solver, and <see cref="Finish"/> when it is done. At the end they <see cref="Look"/> again and
/// <see cref="Show"/>. All have looked before the first one moves its node, since that takes the nodes below it along.
/// </para>
/// </summary>
abstract class Solid(Node node, Body? body)
{
    /// <summary>Metres a second. What the game moves faster jumps there and pushes nothing along.</summary>
    const float FastestPush = 30;

    /// <summary>There is one while it leads its node.</summary>
    Flight? flight;

    /// <summary>While it follows its node: where that was one frame ago, and where it is.</summary>
    (Pose From, Pose To) path = (Pose.Of(node), Pose.Of(node));

    Pose now;
    Matrix4x4 toWorld;

    // What the solver was told last.
    Vector3 lastPull;
    (Moves, float, float, float, bool, bool) lastMake;

    public Node Node => node;

    /// <summary>How many nodes are above this one. Parents are placed first, since they take their children along.</summary>
    public int Depth { get; private set; }

    /// <summary>The solver's metres for one unit: it is at its best with things of about a metre.</summary>
    public virtual float Scale => 1;

    /// <summary>Whether colliders came, went or changed their shape.</summary>
    public bool IsReshaped { private get; set; } = true;

    // ---- The solver's side ----

    public abstract bool IsOn { set; }
    protected abstract bool IsAwake { get; }

    /// <summary>In the node's units. To place it wakes it, and whatever it touched.</summary>
    protected abstract Pose Core { get; set; }

    /// <summary>Units and radians a second.</summary>
    protected abstract (Vector3 Way, Vector3 Turn) Motion { get; set; }

    /// <summary>Lets a force and a torque act during the coming step.</summary>
    protected abstract void Press(Vector3 force, Vector3 torque);

    /// <summary>Tells the solver what kind of body it is.</summary>
    protected abstract void Make(Body body);

    // ---- The node's side ----

    /// <summary>Where the node is; reckoned anew only when it was moved.</summary>
    protected Pose Now
    {
        get
        {
            if (toWorld != node.ToWorld) (toWorld, now) = (node.ToWorld, Pose.Of(node));
            return now;
        }
    }

    bool IsLeading => body && body.IsRunning
        && (body.Moves == Moves.Freely || body.Motion != Vector3.Zero || body.Turning != Vector3.Zero);

    public void Measure()
    {
        Depth = 0;
        for (var above = node.Parent; above; above = above.Parent) Depth++;
    }

    // ---- One frame ----

    /// <summary>Takes over what the game did to the node, and who leads now.</summary>
    public void Look()
    {
        if (!IsLeading)
        {
            if (flight != null) path = (flight.Shown, flight.Shown);
            flight = null;
            return;
        }
        if (flight == null) flight = new Flight(Now);
        else if (!flight.Notice(Now)) return;
        Core = flight.At;
    }

    /// <summary>Before the steps the node stands where the body truly is.</summary>
    public void Begin()
    {
        if (flight != null) Put(flight, flight.At);
        else path = (path.To, Now);
    }

    /// <summary>Gives the solver the motion of the coming step.</summary>
    /// <param name="frameShare">How much of the frame is over at the end of the step.</param>
    public void Prepare(float seconds, float frameShare, Vector3 gravity)
    {
        Remake();
        Look();
        if (flight != null)
        {
            Lead(body!, gravity / Scale * body!.GravityScale);
            return;
        }
        if (Now != path.To) path = (Now, Now);
        Trail(Pose.Between(path.From, path.To, frameShare), seconds);
    }

    /// <summary>Takes over what the solver made of it.</summary>
    public void Finish()
    {
        if (flight == null) return;
        flight.Step(Core);
        if (body!.Moves == Moves.Freely) body.Take(Motion.Way, Motion.Turn * Angles.Degrees);
        Put(flight, flight.At);
    }

    /// <summary>Puts the node between the last two steps.</summary>
    public void Show(float stepShare)
    {
        if (flight != null) Put(flight, flight.On(stepShare));
    }

    void Put(Flight flight, Pose pose)
    {
        Pose.Move(node, Now, pose);
        (toWorld, now, flight.Shown) = (node.ToWorld, pose, pose);
    }

    void Remake()
    {
        if (!body) return;
        var make = (body.Moves, body.Mass, body.Damping, body.SpinDamping, body.CanTurn, body.IsFast);
        if (make == lastMake && !IsReshaped) return;
        (lastMake, IsReshaped) = (make, false);
        Make(body);
    }

    void Lead(Body body, Vector3 pull)
    {
        if (body.IsStirred || body.Moves == Moves.ByHand) Motion = (body.Motion, body.Turning * Angles.Radians);
        if (body.Moves == Moves.Freely && (IsAwake || body.Load != default || pull != lastPull))
            Press(body.Load.Force + pull * body.Mass, body.Load.Torque);
        lastPull = pull;
        body.Calm();
    }

    void Trail(Pose target, float seconds)
    {
        var (way, turn) = Core.To(target);
        var isStill = way.Length() * Scale < 1e-5f && turn.Length() < 1e-5f;
        if (isStill && Motion == default) return;
        var isJump = way.Length() * Scale > FastestPush * seconds || turn.Length() > 1;
        if (isJump) Core = target;
        Motion = isStill || isJump ? default : (way / seconds, turn / seconds);
    }
}
