namespace Whale.Engine;

/// <summary>The shape of a solid collider in the solver. It is replaced whenever the collider changes its shape.</summary>
abstract class SolverShape(SolverBody solverBody)
{
    /// <summary>Whether the shape matches the collider's current position, rotation and size.</summary>
    protected abstract bool IsInPlace { get; }

    /// <summary>Returns whether the shape can be kept for a collider that now belongs to this body.</summary>
    public bool IsUsableFor(SolverBody? currentBody) => currentBody == solverBody && IsInPlace;

    public abstract void Remove();
}
