namespace Whale.Engine;

/// <summary>A component with only one instance. Any further instance destroys its own node.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    /// <summary>The instance in the world that runs on this thread, or null.</summary>
    public static T? Instance => World.Current?.Singletons.GetValueOrDefault(typeof(T)) is T { IsDestroyed: false } item ? item : null;

    protected internal sealed override void OnCreate()
    {
        if (World.Singletons.GetValueOrDefault(typeof(T)) is { IsDestroyed: false })
        {
            Node.Destroy();
            return;
        }
        World.Singletons[typeof(T)] = this;
        OnAwake();
    }

    /// <summary>Override this instead of <see cref="Component.OnCreate"/>.</summary>
    protected virtual void OnAwake() { }
}
