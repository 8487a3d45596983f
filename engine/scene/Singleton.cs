namespace Whale.Engine;

/// <summary>A component that exists only once. If another one is created, that one destroys its own node.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    /// <summary>The living instance in the world that runs on this thread, or null.</summary>
    public static T? Instance => World.Current?.Singles.GetValueOrDefault(typeof(T)) is T { IsDestroyed: false } item ? item : null;

    protected internal sealed override void OnCreate()
    {
        if (World.Singles.GetValueOrDefault(typeof(T)) is { IsDestroyed: false })
        {
            Node.Destroy();
            return;
        }
        World.Singles[typeof(T)] = this;
        OnAwake();
    }

    /// <summary>Called in place of <see cref="Component.OnCreate"/>, and only on the instance that stays.</summary>
    protected virtual void OnAwake() { }
}
