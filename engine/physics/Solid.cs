namespace Whale.Engine;

/// <summary>
/// A body as a solver knows it, or a solid collider that belongs to none. What moves by itself leads its node; what the game moves
/// follows its node, at the speed that this takes, and so pushes and carries what it meets.
/// </summary>
abstract class Solid(Node node, Body? body)
{
    /// <summary>Metres a second. What the game moves faster jumps there and pushes nothing along.</summary>
    const float FastestPush = 30;

    /// <summary>Of the body: where it is, and where it was one step ago. Of a follower: where its node was one frame ago.</summary>
    Pose at;
    Pose before;

    /// <summary>The node, when it was last looked at or placed.</summary>
    Pose seen;

    Pose now;
    Matrix4x4 place;
    Vector3 lastPull;
    bool wasLeading;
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
            if (place != node.ToWorld) (place, now) = (node.ToWorld, Pose.Of(node));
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
    public void Prepare(float seconds, float frameShare, Vector3 gravity)
    {
        Remake();
        if (IsLeading)
        {
            Take(Now);
            Lead(body!, gravity / Scale * body!.GravityScale);
            return;
        }
        if (Now != seen) before = seen = Now;
        Trail(Pose.Between(before, seen, frameShare), seconds);
    }

    /// <summary>Takes over what the solver made of it.</summary>
    public void Finish()
    {
        if (!IsLeading) return;
        (before, at) = (at, Core);
        if (body!.Moves == Moves.Freely) body.Take(Motion.Way, Motion.Turn * Angles.Degrees);
        Place(at);
    }

    void Remake()
    {
        if (!body) return;
        var make = (body.Moves, body.Mass, body.Damping, body.SpinDamping, body.CanTurn, body.IsFast);
        if (make == lastMake && !IsReshaped) return;
        (lastMake, IsReshaped) = (make, false);
        Make(body);
    }

    void Place(Pose pose)
    {
        Pose.Move(node, Now, pose);
        (place, now, seen) = (node.ToWorld, pose, pose);
    }

    /// <summary>The game's word counts, for each coordinate and the turn, where it changed them.</summary>
    void Take(Pose now)
    {
        if (!wasLeading) before = at = now;
        else if (now == seen) return;
        (before, at) = (before.Follow(seen, now), at.Follow(seen, now));
        (seen, wasLeading) = (now, true);
        Core = at;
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
