namespace Whale.Engine;

/// <summary>
/// The listeners of an event. Methods of a destroyed component are skipped. A lambda that captures a local variable is still called, so it
/// must check whether its component exists.
/// </summary>
public abstract class Listeners<TCall> where TCall : Delegate
{
    readonly List<TCall> calls = [];

    /// <summary>
    /// The methods to call. The list is copied, so that a listener can add or remove listeners while it is called. Each component is checked
    /// just before its call, because an earlier listener may have destroyed it.
    /// </summary>
    protected IEnumerable<TCall> Calls => calls.ToArray().Where(call => call.Target is not Entity { IsDestroyed: true });

    internal bool IsEmpty => calls.Count == 0;

    public void Add(TCall call) => calls.Add(call);

    public void Clear() => calls.Clear();
}
