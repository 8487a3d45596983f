namespace Whale.Engine;

/// <summary>The shape of a solid collider in the solver. It is replaced whenever the collider changes its shape.</summary>
abstract class SolverShape(SolverBody solverBody)
{
    public bool Fits(SolverBody? other) => other == SolverBody && IsInPlace;

    public abstract void Remove();

    protected SolverBody SolverBody => solverBody;

    /// <summary>Whether the shape matches the collider's current position, rotation and size.</summary>
    protected abstract bool IsInPlace { get; }
}
