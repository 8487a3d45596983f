namespace Whale.Engine;

/// <summary>A component with only one instance. Any further instance destroys its own node.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    /// <summary>The instance in the world that runs on this thread, or null.</summary>
    public static T? Instance
    {
        get
        {
            var worldOfThread = World.Current;
            var instance = worldOfThread?.Singletons.GetValueOrDefault(typeof(T));
            return instance ? (T)instance : null;
        }
    }

    protected internal sealed override void OnCreate()
    {
        var existingInstance = World.Singletons.GetValueOrDefault(typeof(T));
        if (existingInstance)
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
