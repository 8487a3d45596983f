namespace Whale.Engine;

/// <summary>
/// Makes its node a physical object. All colliders on the node and its descendants belong to this object. Two colliders only report
/// contacts if at least one of them belongs to a body. A disabled body stands still, and its colliders touch nothing.
/// </summary>
public abstract class Body : Component
{
    SolverBody? solverBody;

    /// <summary>Whether physics or the game moves the body. Changing this from dynamic to kinematic stops the body.</summary>
    public BodyType Type
    {
        get;
        set
        {
            var becomesKinematic = field == BodyType.Dynamic && value == BodyType.Kinematic;
            // An object initialiser may set the velocity before the type. The body has no node yet then, and keeps the velocity.
            if (Node && becomesKinematic) SetVelocities(default, default);
            field = value;
        }
    }

    public float Mass { get; set; } = 1;
    public float GravityScale { get; set; } = 1;

    /// <summary>Fraction of its speed that the body loses per second, roughly.</summary>
    public float Damping { get; set; }

    public float AngularDamping { get; set; } = 0.05f;

    /// <summary>Whether collisions and forces can rotate the body.</summary>
    public bool CanRotate { get; set; } = true;

    /// <summary>Whether to use continuous collision detection, which keeps a small, fast body from tunnelling through others.</summary>
    public bool IsContinuous { get; set; }

    /// <summary>Velocity in units per second. For a body in 2D, z is 0.</summary>
    internal Vector3 LinearVelocity3D { get; private set; }

    /// <summary>Angular velocity in degrees per second about each axis.</summary>
    internal Vector3 AngularVelocity3D { get; private set; }

    /// <summary>
    /// Whether the solver has to adopt this body's velocity in the next step, for example because the game has changed it.
    /// </summary>
    internal bool IsVelocityDirty { get; private set; }

    /// <summary>Force that acts on the body during the next step.</summary>
    internal Vector3 PendingForce { get; private set; }

    /// <summary>Torque that acts on the body during the next step.</summary>
    internal Vector3 PendingTorque { get; private set; }

    internal SolverBody SolverBody => solverBody ??= Physics.AddSolverBody(Node, this);

    private protected abstract Physics Physics { get; }

    private protected void SetVelocities(Vector3 linearVelocity, Vector3 angularVelocity)
    {
        LinearVelocity3D = linearVelocity;
        AngularVelocity3D = angularVelocity;
        IsVelocityDirty = true;
    }

    private protected void AddPendingForce(Vector3 force) => PendingForce += force;
    private protected void AddPendingTorque(Vector3 torque) => PendingTorque += torque;

    /// <summary>Clears the forces and the velocity change after the solver has received them.</summary>
    internal void ClearPending()
    {
        PendingForce = default;
        PendingTorque = default;
        IsVelocityDirty = false;
    }

    /// <summary>Stores the velocity that the solver has calculated.</summary>
    internal void StoreVelocities(Vector3 linearVelocity, Vector3 angularVelocity)
    {
        LinearVelocity3D = linearVelocity;
        AngularVelocity3D = angularVelocity;
    }

    protected internal override void OnEnable()
    {
        SolverBody.IsEnabled = true;
        // The solver has lost the velocity, because a disabled body only follows its node.
        IsVelocityDirty = true;
    }

    protected internal override void OnDisable() => SolverBody.IsEnabled = false;

    protected internal override void OnDestroy()
    {
        if (solverBody != null) Physics.Remove(solverBody);
    }
}
