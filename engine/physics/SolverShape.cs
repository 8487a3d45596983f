namespace Whale.Engine;

/// <summary>A solid collider as the solver has it: a part of one of its bodies. A changed shape takes a new hull.</summary>
abstract class SolverShape(SolverBody solverBody)
{
    public bool Fits(SolverBody? other) => other == SolverBody && IsInPlace;

    public abstract void Remove();

    protected SolverBody SolverBody => solverBody;

    /// <summary>Whether the collider still lies on the body as it did.</summary>
    protected abstract bool IsInPlace { get; }
}
