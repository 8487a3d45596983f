namespace Whale.Engine;

/// <summary>
/// Makes one thing of its node and of the colliders on it and below it. Two colliders notice each other only when at least one
/// of them belongs to a body. Switched off, it stands still and its colliders touch nothing.
/// </summary>
public abstract class Body : Component
{
    public Moves Moves { get; set; }
    public float Mass { get; set; } = 1;
    public float GravityScale { get; set; } = 1;

    /// <summary>The share of its velocity that it loses in a second, roughly.</summary>
    public float Damping { get; set; }

    public float SpinDamping { get; set; } = 0.05f;

    /// <summary>Whether a push may turn it.</summary>
    public bool CanTurn { get; set; } = true;

    /// <summary>For small quick things: it meets also what it would fly through between two steps.</summary>
    public bool IsFast { get; set; }
}
