namespace Whale.Engine;

/// <summary>Connects a node with its body in the solver.</summary>
abstract class SolverBody(Node node, Body? body)
{
    /// <summary>If the game moves a node faster than this many metres per second, the node doesn't push other bodies.</summary>
    const float FastestPush = 30;

    /// <summary>Interpolates the node's pose between two physics steps. Null while physics doesn't move the node.</summary>
    InterpolatedPose? interpolated;

    /// <summary>The node's poses in the last frame and the current one.</summary>
    (Pose From, Pose To) path = (Pose.Of(node), Pose.Of(node));

    Pose now;
    Matrix4x4 toWorld;

    // Values of the last step, to detect changes.
    Vector3 lastGravity;
    (BodyType, float, float, float, bool, bool) lastSettings;

    public Node Node => node;

    /// <summary>
    /// Number of the node's ancestors. Bodies are sorted by this number, so that parents are moved before their children.
    /// </summary>
    public int Depth { get; private set; }

    public virtual float MetresPerUnit => 1;

    /// <summary>Whether colliders of the body have been added, removed or changed since the last step.</summary>
    public bool IsReshaped { private get; set; } = true;

    // ---- Members that differ between 2D and 3D ----

    public abstract bool IsEnabled { set; }
    protected abstract bool IsAwake { get; }

    /// <summary>Pose of the body in world space. Setting it wakes the body and everything that it touches.</summary>
    protected abstract Pose SolverPose { get; set; }

    /// <summary>Linear velocity in units per second, and angular velocity in radians per second.</summary>
    protected abstract (Vector3 Direction, Vector3 Turn) Velocity { get; set; }

    /// <summary>Applies a force and a torque during the next step.</summary>
    protected abstract void ApplyForce(Vector3 force, Vector3 torque);

    /// <summary>Passes the body's type, mass and other properties to the solver.</summary>
    protected abstract void Configure(Body body);

    // ---- The node ----

    /// <summary>Pose of the node, cached until the node moves.</summary>
    protected Pose NodePose
    {
        get
        {
            if (toWorld != node.LocalToWorld) (toWorld, now) = (node.LocalToWorld, Pose.Of(node));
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

    /// <summary>Moves the body if the game has moved the node.</summary>
    public void ReadNode()
    {
        if (!IsSimulated)
        {
            if (interpolated != null) path = (interpolated.Shown, interpolated.Shown);
            interpolated = null;
            return;
        }
        if (interpolated == null) interpolated = new InterpolatedPose(NodePose);
        else if (!interpolated.TakeNodeChanges(NodePose)) return;
        SolverPose = interpolated.Current;
    }

    /// <summary>Moves the node from its interpolated pose to the exact pose of the body.</summary>
    public void BeginFrame()
    {
        if (interpolated != null) MoveNode(interpolated, interpolated.Current);
        else path = (path.To, NodePose);
    }

    /// <summary>Updates the solver with all changes to the body and its node.</summary>
    /// <param name="frameFraction">Fraction of the frame that has elapsed at the end of the step.</param>
    public void PrepareStep(float seconds, float frameFraction, Vector3 gravity)
    {
        ConfigureIfChanged();
        ReadNode();
        if (interpolated != null)
        {
            ApplyForces(body!, gravity / MetresPerUnit * body!.GravityScale);
            return;
        }
        if (NodePose != path.To) path = (NodePose, NodePose);
        FollowNode(Pose.Between(path.From, path.To, frameFraction), seconds);
    }

    /// <summary>Moves the node to the body's new pose, and stores the body's new velocity.</summary>
    public void FinishStep()
    {
        if (interpolated == null) return;
        interpolated.Step(SolverPose);
        if (body!.Type == BodyType.Dynamic) body.StoreMotion(Velocity.Direction, Velocity.Turn * Angles.ToDegrees);
        MoveNode(interpolated, interpolated.Current);
    }

    /// <summary>Moves the node to an interpolated pose between the last two steps.</summary>
    public void Interpolate(float stepFraction)
    {
        if (interpolated != null) MoveNode(interpolated, interpolated.Interpolate(stepFraction));
    }

    void MoveNode(InterpolatedPose interpolated, Pose pose)
    {
        Pose.Move(node, NodePose, pose);
        (toWorld, now, interpolated.Shown) = (node.LocalToWorld, pose, pose);
    }

    void ConfigureIfChanged()
    {
        if (!body) return;
        var settings = (body.Type, body.Mass, body.Damping, body.AngularDamping, body.CanRotate, body.IsContinuous);
        if (settings == lastSettings && !IsReshaped) return;
        (lastSettings, IsReshaped) = (settings, false);
        Configure(body);
    }

    void ApplyForces(Body body, Vector3 gravity)
    {
        if (body.IsVelocityDirty || body.Type == BodyType.Kinematic) Velocity = (body.LinearMotion, body.AngularMotion * Angles.ToRadians);
        if (body.Type == BodyType.Dynamic && (IsAwake || body.PendingForces != default || gravity != lastGravity))
            ApplyForce(body.PendingForces.Force + gravity * body.Mass, body.PendingForces.Torque);
        lastGravity = gravity;
        body.ClearPending();
    }

    void FollowNode(Pose target, float seconds)
    {
        var (offset, turn) = SolverPose.DifferenceTo(target);
        var isStill = offset.Length() * MetresPerUnit < 1e-5f && turn.Length() < 1e-5f;
        if (isStill && Velocity == default) return;
        var isJump = offset.Length() * MetresPerUnit > FastestPush * seconds || turn.Length() > 1;
        if (isJump) SolverPose = target;
        Velocity = isStill || isJump ? default : (offset / seconds, turn / seconds);
    }
}
