using System.Diagnostics.CodeAnalysis;

namespace Whale.Engine;

/// <summary>
/// Anything in a scene that can be destroyed: a <see cref="Node"/> or a <see cref="Component"/>.
/// <c>if (thing)</c> asks whether it is there; the compiler refuses every other null test on it,
/// because a destroyed thing is still an object to C# and would pass them.
/// </summary>
public abstract class Entity
{
    public bool IsDestroyed { get; private protected set; }

    public static implicit operator bool([NotNullWhen(true)] Entity? entity) => entity is { IsDestroyed: false };

    /// <summary>Takes it out of the scene at once: no look-up finds it and no hook of it runs any more.</summary>
    public abstract void Destroy();

    /// <summary>Lets go of its place, once nobody can be walking past it.</summary>
    internal abstract void Detach();
}
