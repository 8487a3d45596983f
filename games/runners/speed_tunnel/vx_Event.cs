namespace Whale.Runners.SpeedTunnel;

/// <summary>Passes on what happens to all who listen, in the order in which they began to.</summary>
public sealed class vx_Event : Single<vx_Event>
{
    readonly Dictionary<Type, Delegate> listeners = [];

    /// <summary>The one of the open scene.</summary>
    public static vx_Event Global => Instance ?? throw new InvalidOperationException("The scene has no event bus.");

    public void AddListener<T>(Action<T> callback) =>
        listeners[typeof(T)] = Delegate.Combine(listeners.GetValueOrDefault(typeof(T)), callback);

    public void DispatchEvent<T>(T happened) => (listeners.GetValueOrDefault(typeof(T)) as Action<T>)?.Invoke(happened);
}
