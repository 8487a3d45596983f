namespace Whale.Engine;

/// <summary>
/// Whom to call when something happens. A scene binds its calls for good; what a game adds while it runs, it can also take back.
/// A destroyed listener is no longer called.
/// </summary>
public abstract class Listeners<TCall> where TCall : Delegate
{
    readonly List<TCall> bound = [];
    readonly List<TCall> added = [];

    public void Bind(TCall call) => bound.Add(call);
    public void Add(TCall call) => added.Add(call);

    /// <summary>Removes all that was added, and leaves what the scene bound.</summary>
    public void Clear() => added.Clear();

    /// <summary>Whom to call now, one after the other: a call may add, remove and destroy others.</summary>
    protected IEnumerable<TCall> Calls => ((TCall[])[.. bound, .. added]).Where(call => call.Target is not Entity { IsDestroyed: true });
}
