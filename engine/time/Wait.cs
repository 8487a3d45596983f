namespace Whale.Engine;

/// <summary>What a routine yields to say when it goes on. A wait is data: it can be kept and used again.</summary>
public readonly record struct Wait
{
    internal enum Kind { Frame, Seconds, RealSeconds, Coroutine, Steps, Condition }

    internal Kind Until { get; private init; }
    internal float Time { get; private init; }
    internal object? Target { get; private init; }

    public static Wait NextFrame => default;

    public static Wait Seconds(float seconds) => new() { Until = Kind.Seconds, Time = seconds };

    /// <summary>Goes on at time scale 0 too.</summary>
    public static Wait RealSeconds(float seconds) => new() { Until = Kind.RealSeconds, Time = seconds };

    /// <summary>Looks once a frame.</summary>
    public static Wait While(Func<bool> condition) => new() { Until = Kind.Condition, Target = condition };

    /// <summary>Runs these steps as part of the routine: stopping it ends them too.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new() { Until = Kind.Steps, Target = steps };

    /// <summary>Waits for work beside the frames, however it ends.</summary>
    public static implicit operator Wait(Task work) => While(() => !work.IsCompleted);

    /// <summary>Waits for a routine that lives on its own: stopping the waiting one leaves it running.</summary>
    public static implicit operator Wait(Coroutine coroutine) => new() { Until = Kind.Coroutine, Target = coroutine };
}
