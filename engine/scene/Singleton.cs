namespace Whale.Engine;

/// <summary>A component of which a scene has one: the first living one wins, a later one destroys its whole node.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    /// <summary>The living one of the world that runs on this thread.</summary>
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

    /// <summary>What <see cref="Component.OnCreate"/> is elsewhere, for the one that stays.</summary>
    protected virtual void OnAwake() { }
}
