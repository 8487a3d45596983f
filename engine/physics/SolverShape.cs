namespace Whale.Engine;

/// <summary>The shape of a solid collider in the solver. It is replaced whenever the collider changes its shape.</summary>
abstract class SolverShape(SolverBody solverBody)
{
    public bool Fits(SolverBody? other) => other == SolverBody && IsInPlace;

    public abstract void Remove();

    protected SolverBody SolverBody => solverBody;

    /// <summary>Whether the collider still has the same position, rotation and size relative to the body.</summary>
    protected abstract bool IsInPlace { get; }
}
