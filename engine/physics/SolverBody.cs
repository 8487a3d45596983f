namespace Whale.Engine;

/// <summary>
/// Connects a node with its body in the solver. If physics moves the body, the node follows it. Otherwise the body follows the node, and
/// pushes others on its way.
/// </summary>
abstract class SolverBody(Node node, Body? body)
{
    /// <summary>If the game moves a node faster than this many metres per second, the node doesn't push other bodies.</summary>
    const float MaxPushSpeed = 30;

    /// <summary>If the game rotates a node by more than this many radians in one step, the node doesn't push other bodies.</summary>
    const float MaxPushTurn = 1;

    /// <summary>Offsets in metres and rotations in radians below this value are rounding errors.</summary>
    const float MotionTolerance = 1e-5f;

    readonly CachedPose nodePose = new(node);

    /// <summary>The poses that physics has calculated for the node. Null if the body follows the node instead.</summary>
    InterpolatedPose? interpolated;

    /// <summary>The poses that the body follows while <see cref="interpolated"/> is null.</summary>
    FollowedPose followed = new(Pose.Of(node));

    // Values of the last step, to detect changes.
    Vector3 lastGravity;
    BodySettings lastSettings;

    /// <summary>Whether to call <see cref="Configure"/> before the next step even if no setting has changed.</summary>
    bool hasToBeConfigured = true;

    readonly record struct BodySettings(
        BodyType Type, float Mass, float Damping, float AngularDamping, bool CanRotate, bool IsContinuous);

    public Node Node => node;

    /// <summary>
    /// Number of the node's ancestors. Bodies are sorted by this number, so that parents are moved before their children.
    /// </summary>
    public int Depth { get; private set; }

    public virtual float MetresPerUnit => 1;

    protected Pose NodePose => nodePose.Value;

    // ---- Members that differ between 2D and 3D ----

    public abstract bool IsEnabled { set; }
    protected abstract bool IsAwake { get; }

    /// <summary>Pose of the body in world space. Setting it wakes the body and everything that it touches.</summary>
    protected abstract Pose SolverPose { get; set; }

    /// <summary>Linear velocity in units per second, and angular velocity in radians per second.</summary>
    protected abstract (Vector3 Linear, Vector3 Angular) Velocity { get; set; }

    /// <summary>Applies a force and a torque during the next step.</summary>
    protected abstract void ApplyForce(Vector3 force, Vector3 torque);

    /// <summary>Passes the body's type, mass and other properties to the solver.</summary>
    protected abstract void Configure(Body body);

    /// <summary>
    /// Passes the properties to the solver once more, for example because a new collider has changed the mass that the solver calculates.
    /// </summary>
    public void ConfigureBeforeNextStep() => hasToBeConfigured = true;

    // ---- The node ----

    /// <summary>Whether physics moves the body. A kinematic body without a velocity follows its node instead.</summary>
    bool IsSimulated
    {
        get
        {
            if (!body || !body.IsRunning) return false;
            return body.Type == BodyType.Dynamic || body.LinearVelocity3D != Vector3.Zero || body.AngularVelocity3D != Vector3.Zero;
        }
    }

    public void UpdateDepth()
    {
        Depth = 0;
        for (var ancestor = node.Parent; ancestor; ancestor = ancestor.Parent) Depth++;
    }

    // ---- One frame ----

    /// <summary>
    /// Checks whether physics moves the body from now on. If it does, but the game has moved the node as well, takes over this move.
    /// </summary>
    public void SyncWithGame()
    {
        if (!IsSimulated)
        {
            if (interpolated != null) followed = new FollowedPose(interpolated.Shown);
            interpolated = null;
            return;
        }

        if (interpolated == null)
        {
            interpolated = new InterpolatedPose(NodePose);
            SolverPose = NodePose;
            return;
        }

        var hasGameMovedNode = NodePose != interpolated.Shown;
        if (!hasGameMovedNode) return;
        interpolated.AdoptMove(NodePose);
        // The body doesn't jump to the pose of the node, which is shown a little behind it. It only takes over what the game has changed.
        SolverPose = interpolated.Current;
    }

    /// <summary>Moves the node from its interpolated pose to the exact pose of the body.</summary>
    public void BeginFrame()
    {
        if (interpolated != null) ShowNodeAt(interpolated.Current);
        else followed.BeginFrame(NodePose);
    }

    /// <summary>Updates the solver with all changes to the body and its node.</summary>
    /// <param name="frameFraction">Fraction of the frame that has elapsed at the end of the step.</param>
    public void PrepareStep(float seconds, float frameFraction, Vector3 gravity)
    {
        ConfigureIfChanged();
        SyncWithGame();
        if (interpolated != null)
        {
            // Only nodes that have a body are interpolated.
            ApplyForces(body!, gravity / MetresPerUnit * body!.GravityScale);
            return;
        }
        var target = followed.At(frameFraction, NodePose);
        MoveBodyTo(target, seconds);
    }

    void ConfigureIfChanged()
    {
        if (!body) return;
        var settings = new BodySettings(
            body.Type, body.Mass, body.Damping, body.AngularDamping, body.CanRotate, body.IsContinuous);
        if (settings == lastSettings && !hasToBeConfigured) return;
        lastSettings = settings;
        hasToBeConfigured = false;
        Configure(body);
    }

    void ApplyForces(Body body, Vector3 gravity)
    {
        if (body.IsVelocityDirty || body.Type == BodyType.Kinematic)
            Velocity = (body.LinearVelocity3D, body.AngularVelocity3D * Angles.ToRadians);

        if (body.Type == BodyType.Dynamic)
        {
            // A force would wake a body that rests, so the usual gravity doesn't act on it.
            var hasNewForce = body.PendingForce != default || body.PendingTorque != default || gravity != lastGravity;
            if (IsAwake || hasNewForce) ApplyForce(body.PendingForce + gravity * body.Mass, body.PendingTorque);
        }
        lastGravity = gravity;
        body.ClearPending();
    }

    /// <summary>Gives the body the velocity with which it reaches a pose in this step. If that is too far away, it jumps there.</summary>
    void MoveBodyTo(Pose target, float seconds)
    {
        var (offset, turn) = SolverPose.DifferenceTo(target);
        var metres = offset.Length() * MetresPerUnit;
        var radians = turn.Length();
        var isStill = metres < MotionTolerance && radians < MotionTolerance;
        if (isStill && Velocity == default) return;

        var isJump = metres > MaxPushSpeed * seconds || radians > MaxPushTurn;
        if (isJump) SolverPose = target;
        Velocity = isStill || isJump ? default : (offset / seconds, turn / seconds);
    }

    /// <summary>Moves the node to the body's new pose, and stores the body's new velocity.</summary>
    public void FinishStep()
    {
        if (interpolated == null) return;
        interpolated.Step(SolverPose);
        if (body!.Type == BodyType.Dynamic) body.StoreVelocities(Velocity.Linear, Velocity.Angular * Angles.ToDegrees);
        ShowNodeAt(interpolated.Current);
    }

    /// <summary>Moves the node to an interpolated pose between the last two steps.</summary>
    public void Interpolate(float stepFraction)
    {
        if (interpolated != null) ShowNodeAt(interpolated.Interpolate(stepFraction));
    }

    /// <summary>Moves the node to a pose that physics has calculated.</summary>
    void ShowNodeAt(Pose pose)
    {
        nodePose.Value = pose;
        interpolated!.Shown = pose;
    }
}
