namespace Whale.Engine;

/// <summary>
/// A coroutine yields this in order to wait, for example for a number of seconds. A wait is plain data, so it can be stored and reused.
/// </summary>
public readonly record struct Wait
{
    internal enum WaitKind { Frame, Seconds, RealSeconds, Coroutine, Steps, While }

    internal WaitKind Kind { get; private init; }

    /// <summary>Number of seconds to wait.</summary>
    internal float Duration { get; private init; }

    /// <summary>The coroutine to wait for.</summary>
    internal Coroutine? Coroutine { get; private init; }

    /// <summary>The steps to run.</summary>
    internal IEnumerator<Wait>? Steps { get; private init; }

    /// <summary>The coroutine waits while this returns true.</summary>
    Func<bool>? WhileCondition { get; init; }

    /// <summary>Whether a wait of the kind <see cref="WaitKind.While"/> has to go on.</summary>
    internal bool IsConditionTrue => WhileCondition!.Invoke();

    public static Wait NextFrame => new() { Kind = WaitKind.Frame };

    public static Wait Seconds(float seconds) => new() { Kind = WaitKind.Seconds, Duration = seconds };

    /// <summary>Waits in real time, which passes even if game time is paused.</summary>
    public static Wait RealSeconds(float seconds) => new() { Kind = WaitKind.RealSeconds, Duration = seconds };

    /// <summary>Waits while the condition is true. It is checked once per frame.</summary>
    public static Wait While(Func<bool> condition) => new() { Kind = WaitKind.While, WhileCondition = condition };

    /// <summary>Runs the steps and waits for them to finish. If the waiting coroutine is stopped, the steps stop too.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new() { Kind = WaitKind.Steps, Steps = steps };

    /// <summary>Waits until a background task has ended, even if it fails.</summary>
    public static implicit operator Wait(Task work) => While(() => !work.IsCompleted);

    /// <summary>Waits for another coroutine, which continues even if the waiting coroutine is stopped.</summary>
    public static implicit operator Wait(Coroutine coroutine) => new() { Kind = WaitKind.Coroutine, Coroutine = coroutine };
}
