namespace Whale.Engine;

/// <summary>
/// The methods to call when something happens. Methods that a scene binds stay for good, and those that a game adds later can be removed.
/// Methods and lambdas of a destroyed component are no longer called. A lambda that uses a local variable still is, because .NET stores it
/// in an object of its own. Such a lambda has to test its component first.
/// </summary>
public abstract class Listeners<TCall> where TCall : Delegate
{
    readonly List<TCall> bound = [];
    readonly List<TCall> added = [];

    public void Bind(TCall call) => bound.Add(call);
    public void Add(TCall call) => added.Add(call);

    /// <summary>Removes all methods that were added. Those that the scene has bound stay.</summary>
    public void Clear() => added.Clear();

    /// <summary>The methods to call now. This is a copy, because a call can add or remove methods.</summary>
    protected IEnumerable<TCall> Calls => ((TCall[])[.. bound, .. added]).Where(call => call.Target is not Entity { IsDestroyed: true });
}
