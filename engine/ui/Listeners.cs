namespace Whale.Engine;

/// <summary>
/// The methods to call when something happens. A scene binds methods for good; those that a game adds while it runs can be removed.
/// A method or lambda of a destroyed component is no longer called. A lambda that uses a local variable still is, because .NET keeps
/// it in an object of its own: let such a lambda test its component first.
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
