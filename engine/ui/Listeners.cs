namespace Whale.Engine;

/// <summary>
/// The listeners of an event. Methods of a destroyed component are skipped. A lambda that captures a local variable is still called, so it
/// must check whether its component exists.
/// </summary>
public abstract class Listeners<TCall> where TCall : Delegate
{
    readonly List<TCall> calls = [];

    public void Add(TCall call) => calls.Add(call);

    public void Clear() => calls.Clear();

    /// <summary>A copy of the list of listeners, so that a listener can add or remove listeners while it is called.</summary>
    protected IEnumerable<TCall> Calls => calls.ToArray().Where(call => call.Target is not Entity { IsDestroyed: true });
}
