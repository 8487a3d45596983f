namespace Whale.Engine;

/// <summary>
/// A condition that a coroutine yields. The coroutine continues once the condition is met. A wait is plain data, so it can be stored and
/// reused.
/// </summary>
public readonly record struct Wait
{
    internal enum Kind { Frame, Seconds, RealSeconds, Coroutine, Steps, Condition }

    internal Kind Until { get; private init; }
    internal float Time { get; private init; }
    internal object? Target { get; private init; }

    public static Wait NextFrame => default;

    public static Wait Seconds(float seconds) => new() { Until = Kind.Seconds, Time = seconds };

    /// <summary>Waits in real time, which passes even if game time is paused.</summary>
    public static Wait RealSeconds(float seconds) => new() { Until = Kind.RealSeconds, Time = seconds };

    /// <summary>Waits while the condition is true. It is checked once per frame.</summary>
    public static Wait While(Func<bool> condition) => new() { Until = Kind.Condition, Target = condition };

    /// <summary>Runs the steps and waits for them to finish. If the waiting coroutine is stopped, the steps stop too.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new() { Until = Kind.Steps, Target = steps };

    /// <summary>Waits until a background task has ended, even if it fails.</summary>
    public static implicit operator Wait(Task work) => While(() => !work.IsCompleted);

    /// <summary>Waits for another coroutine, which continues even if the waiting coroutine is stopped.</summary>
    public static implicit operator Wait(Coroutine coroutine) => new() { Until = Kind.Coroutine, Target = coroutine };
}
