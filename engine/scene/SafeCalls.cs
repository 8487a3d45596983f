namespace Whale.Engine;

/// <summary>Calls hooks of components so that an error in one of them never stops the others.</summary>
static class SafeCalls
{
    /// <summary>Calls a hook of a component. If the hook throws an exception, logs it and continues.</summary>
    public static void CallSafely<T>(this T component, Action<T> hook) where T : Component
    {
        try
        {
            hook(component);
        }
        catch (Exception error)
        {
            component.World.Log.Error(component, error);
        }
    }

    /// <summary>
    /// Calls a hook with an argument. If the hook throws an exception, logs it and continues. The argument is separate, so that the hook
    /// can be static and needs no memory.
    /// </summary>
    public static void CallSafely<T, TArgument>(this T component, Action<T, TArgument> hook, TArgument argument) where T : Component
    {
        try
        {
            hook(component, argument);
        }
        catch (Exception error)
        {
            component.World.Log.Error(component, error);
        }
    }
}
