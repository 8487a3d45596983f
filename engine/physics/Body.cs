namespace Whale.Engine;

/// <summary>
/// Makes one thing of its node and of the colliders on it and below it. Two colliders notice each other only when at least one
/// of them belongs to a body. Switched off, it stands still and its colliders touch nothing.
/// </summary>
public abstract class Body : Component
{
    SolverBody? solverBody;

    /// <summary>Taken into the hand, a moving body stops.</summary>
    public BodyType Type
    {
        get;
        set
        {
            if (Node && value == BodyType.Kinematic && field == BodyType.Dynamic) SetMotion(default, default);
            field = value;
        }
    }

    public float Mass { get; set; } = 1;
    public float GravityScale { get; set; } = 1;

    /// <summary>The share of its speed that it loses in a second, roughly.</summary>
    public float Damping { get; set; }

    public float AngularDamping { get; set; } = 0.05f;

    /// <summary>Whether a push may turn it.</summary>
    public bool CanRotate { get; set; } = true;

    /// <summary>For small quick things: it also meets what it would fly through between two steps.</summary>
    public bool IsContinuous { get; set; }

    /// <summary>Units a second.</summary>
    internal Vector3 LinearMotion { get; private set; }

    /// <summary>Degrees a second about each axis.</summary>
    internal Vector3 AngularMotion { get; private set; }

    /// <summary>Whether the game changed the motion since the last step.</summary>
    internal bool IsVelocityDirty { get; private set; }

    /// <summary>What acts on it during the next step.</summary>
    internal (Vector3 Force, Vector3 Torque) Load { get; private set; }

    internal SolverBody SolverBody => solverBody ??= Physics.AddSolverBody(Node, this);

    private protected abstract Physics Physics { get; }

    private protected void SetMotion(Vector3 linearMotion, Vector3 angularMotion) => (LinearMotion, AngularMotion, IsVelocityDirty) = (linearMotion, angularMotion, true);

    private protected void AddLoad(Vector3 force, Vector3 torque) => Load = (Load.Force + force, Load.Torque + torque);

    /// <summary>The solver knows all that the game said.</summary>
    internal void ClearPending() => (Load, IsVelocityDirty) = (default, false);

    /// <summary>What the solver made of the motion.</summary>
    internal void StoreMotion(Vector3 linearMotion, Vector3 angularMotion) => (LinearMotion, AngularMotion) = (linearMotion, angularMotion);

    protected internal override void OnEnable()
    {
        SolverBody.IsOn = true;
        IsVelocityDirty = true;
    }

    protected internal override void OnDisable() => SolverBody.IsOn = false;

    protected internal override void OnDestroy()
    {
        if (solverBody != null) Physics.Remove(solverBody);
    }
}
