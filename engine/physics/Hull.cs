namespace Whale.Engine;

/// <summary>A solid collider as the solver has it: a part of one of its bodies. A changed shape takes a new hull.</summary>
abstract class Hull(Solid solid)
{
    public bool Fits(Solid? solid) => solid == Solid && IsInPlace;

    public abstract void Remove();

    protected Solid Solid => solid;

    /// <summary>Whether the collider still lies on the body as it did.</summary>
    protected abstract bool IsInPlace { get; }
}
