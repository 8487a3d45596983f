namespace Whale.Engine;

/// <summary>
/// A lambda that captures a local variable must check whether its component exists. Otherwise, the lambda would run even after the
/// component was destroyed.
/// </summary>
public abstract class Listeners<TCall> where TCall : Delegate
{
    readonly List<TCall> permanent = [];
    readonly List<TCall> added = [];

    public void AddPermanently(TCall call) => permanent.Add(call);
    public void Add(TCall call) => added.Add(call);

    /// <summary>Removes all listeners that <see cref="Add"/> has added.</summary>
    public void Clear() => added.Clear();

    /// <summary>A copy of the listeners to call. Otherwise, no listener could add or remove listeners.</summary>
    protected IEnumerable<TCall> Calls => ((TCall[])[.. permanent, .. added]).Where(call => call.Target is not Entity { IsDestroyed: true });
}
