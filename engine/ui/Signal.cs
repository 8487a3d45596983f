namespace Whale.Engine;

/// <summary>Something that happens, and whom it calls.</summary>
public sealed class Signal : Listeners<Action>
{
    public void Raise()
    {
        foreach (var call in Calls) call();
    }
}

/// <summary>Something that happens with a value, and whom it calls.</summary>
public sealed class Signal<T> : Listeners<Action<T>>
{
    public void Raise(T value)
    {
        foreach (var call in Calls) call(value);
    }
}
