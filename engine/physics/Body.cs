namespace Whale.Engine;

/// <summary>
/// Makes one thing of its node and of the colliders on it and below it. Two colliders notice each other only when at least one
/// of them belongs to a body. Switched off, it stands still and its colliders touch nothing.
/// </summary>
public abstract class Body : Component
{
    Solid? solid;

    /// <summary>Taken into the hand, a moving body stops.</summary>
    public Moves Moves
    {
        get;
        set
        {
            if (Node && value == Moves.ByHand && field == Moves.Freely) Stir(default, default);
            field = value;
        }
    }

    public float Mass { get; set; } = 1;
    public float GravityScale { get; set; } = 1;

    /// <summary>The share of its speed that it loses in a second, roughly.</summary>
    public float Damping { get; set; }

    public float SpinDamping { get; set; } = 0.05f;

    /// <summary>Whether a push may turn it.</summary>
    public bool CanTurn { get; set; } = true;

    /// <summary>For small quick things: it also meets what it would fly through between two steps.</summary>
    public bool IsFast { get; set; }

    /// <summary>Units a second.</summary>
    internal Vector3 Motion { get; private set; }

    /// <summary>Degrees a second about each axis.</summary>
    internal Vector3 Turning { get; private set; }

    /// <summary>Whether the game changed the motion since the last step.</summary>
    internal bool IsStirred { get; private set; }

    /// <summary>What acts on it during the next step.</summary>
    internal (Vector3 Force, Vector3 Torque) Load { get; private set; }

    internal Solid Solid => solid ??= Physics.AddSolid(Node, this);

    private protected abstract Physics Physics { get; }

    private protected void Stir(Vector3 motion, Vector3 turning) => (Motion, Turning, IsStirred) = (motion, turning, true);

    private protected void Press(Vector3 force, Vector3 torque) => Load = (Load.Force + force, Load.Torque + torque);

    /// <summary>The solver knows all that the game said.</summary>
    internal void Calm() => (Load, IsStirred) = (default, false);

    /// <summary>What the solver made of the motion.</summary>
    internal void Take(Vector3 motion, Vector3 turning) => (Motion, Turning) = (motion, turning);

    protected internal override void OnEnable()
    {
        Solid.IsOn = true;
        IsStirred = true;
    }

    protected internal override void OnDisable() => Solid.IsOn = false;

    protected internal override void OnDestroy()
    {
        if (solid != null) Physics.Remove(solid);
    }
}
