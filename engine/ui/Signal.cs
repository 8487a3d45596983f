namespace Whale.Engine;

/// <summary>An event and its listeners.</summary>
public sealed class Signal : Listeners<Action>
{
    public void Raise()
    {
        foreach (var call in Calls) call();
    }
}

/// <summary>An event with a value, and its listeners.</summary>
public sealed class Signal<T> : Listeners<Action<T>>
{
    public void Raise(T value)
    {
        foreach (var call in Calls) call(value);
    }
}
