namespace Whale.Engine;

/// <summary>
/// A body as a solver knows it, or a solid collider that belongs to none. What moves by itself leads its node; what the game moves
/// follows its node, at the speed that this takes, and so pushes and carries what it meets.
/// <para>
/// In each frame all solids, parents before children, <see cref="ReadNode"/> and then <see cref="BeginFrame"/>. For each step they
/// <see cref="PrepareStep"/> the solver, and <see cref="FinishStep"/> when it is done. At the end they <see cref="ReadNode"/> again and
/// <see cref="Interpolate"/>. All have looked before the first one moves its node, since that takes the nodes below it along.
/// </para>
/// </summary>
abstract class SolverBody(Node node, Body? body)
{
    /// <summary>Metres a second. What the game moves faster jumps there and pushes nothing along.</summary>
    const float FastestPush = 30;

    /// <summary>There is one while it leads its node.</summary>
    InterpolatedPose? interpolated;

    /// <summary>While it follows its node: where that was one frame ago, and where it is.</summary>
    (Pose From, Pose To) path = (Pose.Of(node), Pose.Of(node));

    Pose now;
    Matrix4x4 toWorld;

    // What the solver was told last.
    Vector3 lastGravity;
    (BodyType, float, float, float, bool, bool) lastSettings;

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
    protected abstract Pose SolverPose { get; set; }

    /// <summary>Units and radians a second.</summary>
    protected abstract (Vector3 Direction, Vector3 Turn) Velocity { get; set; }

    /// <summary>Lets a force and a torque act during the coming step.</summary>
    protected abstract void ApplyForce(Vector3 force, Vector3 torque);

    /// <summary>Tells the solver what kind of body it is.</summary>
    protected abstract void Configure(Body body);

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

    bool IsSimulated => body && body.IsRunning
        && (body.Type == BodyType.Dynamic || body.LinearMotion != Vector3.Zero || body.AngularMotion != Vector3.Zero);

    public void UpdateDepth()
    {
        Depth = 0;
        for (var above = node.Parent; above; above = above.Parent) Depth++;
    }

    // ---- One frame ----

    /// <summary>Takes over what the game did to the node, and who leads now.</summary>
    public void ReadNode()
    {
        if (!IsSimulated)
        {
            if (interpolated != null) path = (interpolated.Shown, interpolated.Shown);
            interpolated = null;
            return;
        }
        if (interpolated == null) interpolated = new InterpolatedPose(Now);
        else if (!interpolated.TakeNodeChanges(Now)) return;
        SolverPose = interpolated.Current;
    }

    /// <summary>Before the steps the node stands where the body truly is.</summary>
    public void BeginFrame()
    {
        if (interpolated != null) MoveNode(interpolated, interpolated.Current);
        else path = (path.To, Now);
    }

    /// <summary>Gives the solver the motion of the coming step.</summary>
    /// <param name="frameFraction">How much of the frame is over at the end of the step.</param>
    public void PrepareStep(float seconds, float frameFraction, Vector3 gravity)
    {
        ConfigureIfChanged();
        ReadNode();
        if (interpolated != null)
        {
            ApplyForces(body!, gravity / Scale * body!.GravityScale);
            return;
        }
        if (Now != path.To) path = (Now, Now);
        FollowNode(Pose.Between(path.From, path.To, frameFraction), seconds);
    }

    /// <summary>Takes over what the solver made of it.</summary>
    public void FinishStep()
    {
        if (interpolated == null) return;
        interpolated.Step(SolverPose);
        if (body!.Type == BodyType.Dynamic) body.StoreMotion(Velocity.Direction, Velocity.Turn * Angles.Degrees);
        MoveNode(interpolated, interpolated.Current);
    }

    /// <summary>Puts the node between the last two steps.</summary>
    public void Interpolate(float stepFraction)
    {
        if (interpolated != null) MoveNode(interpolated, interpolated.Interpolate(stepFraction));
    }

    void MoveNode(InterpolatedPose interpolated, Pose pose)
    {
        Pose.Move(node, Now, pose);
        (toWorld, now, interpolated.Shown) = (node.ToWorld, pose, pose);
    }

    void ConfigureIfChanged()
    {
        if (!body) return;
        var settings = (body.Type, body.Mass, body.Damping, body.AngularDamping, body.CanRotate, body.IsContinuous);
        if (settings == lastSettings && !IsReshaped) return;
        (lastSettings, IsReshaped) = (settings, false);
        Configure(body);
    }

    void ApplyForces(Body body, Vector3 pull)
    {
        if (body.IsVelocityDirty || body.Type == BodyType.Kinematic) Velocity = (body.LinearMotion, body.AngularMotion * Angles.Radians);
        if (body.Type == BodyType.Dynamic && (IsAwake || body.Load != default || pull != lastGravity))
            ApplyForce(body.Load.Force + pull * body.Mass, body.Load.Torque);
        lastGravity = pull;
        body.ClearPending();
    }

    void FollowNode(Pose target, float seconds)
    {
        var (offset, turn) = SolverPose.DifferenceTo(target);
        var isStill = offset.Length() * Scale < 1e-5f && turn.Length() < 1e-5f;
        if (isStill && Velocity == default) return;
        var isJump = offset.Length() * Scale > FastestPush * seconds || turn.Length() > 1;
        if (isJump) SolverPose = target;
        Velocity = isStill || isJump ? default : (offset / seconds, turn / seconds);
    }
}
