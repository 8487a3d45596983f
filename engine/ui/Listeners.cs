namespace Whale.Engine;

/// <summary>
/// The listeners of an event. <see cref="Clear"/> removes those of <see cref="Add"/>, but not those of <see cref="AddPermanently"/>. A
/// listener isn't called after its component was destroyed, unless it is a lambda that captures a local variable. Such a lambda has to
/// check whether the component exists.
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
