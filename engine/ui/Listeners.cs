namespace Whale.Engine;

/// <summary>
/// The listeners of an event. <see cref="AddPermanently"/> adds one for good, and <see cref="Add"/> adds one that can be removed. Listeners
/// of a destroyed component are no longer called. The exception is a lambda that captures a local variable, because it belongs to a closure
/// object instead of the component. Such a lambda has to check its component first.
/// </summary>
public abstract class Listeners<TCall> where TCall : Delegate
{
    readonly List<TCall> permanent = [];
    readonly List<TCall> added = [];

    public void AddPermanently(TCall call) => permanent.Add(call);
    public void Add(TCall call) => added.Add(call);

    /// <summary>Removes all listeners that <see cref="Add"/> has added.</summary>
    public void Clear() => added.Clear();

    /// <summary>The listeners to call now. This is a copy, because a listener can add or remove others.</summary>
    protected IEnumerable<TCall> Calls => ((TCall[])[.. permanent, .. added]).Where(call => call.Target is not Entity { IsDestroyed: true });
}
