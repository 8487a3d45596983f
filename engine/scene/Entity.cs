using System.Diagnostics.CodeAnalysis;

namespace Whale.Engine;

/// <summary>
/// Anything in a scene that can be destroyed: a <see cref="Node"/> or a <see cref="Component"/>. Write <c>if (entity)</c> to check that it
/// exists. Any other null check on a variable is a compiler error, because a destroyed entity isn't null.
/// </summary>
public abstract class Entity
{
    public bool IsDestroyed { get; private protected set; }

    public static implicit operator bool([NotNullWhen(true)] Entity? entity) => entity is { IsDestroyed: false };

    /// <summary>Removes the entity from the scene immediately: searches no longer find it, and its hooks no longer run.</summary>
    public abstract void Destroy();

    /// <summary>Removes the entity from its parent's list. Don't call this while the list is being iterated.</summary>
    internal abstract void Detach();
}
