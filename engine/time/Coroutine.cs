namespace Whale.Engine;

/// <summary>A method that runs over several frames. It pauses at each <see cref="Wait"/> that it yields.</summary>
public sealed class Coroutine
{
    /// <summary>
    /// The coroutine's method and, on top of it, the methods that it has called with <see cref="Wait.For"/>. Only the topmost one runs. The
    /// one below continues when it has ended.
    /// </summary>
    readonly Stack<IEnumerator<Wait>> nestedSteps = new();

    internal Coroutine(Component owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        nestedSteps.Push(steps);
    }

    public bool IsDone { get; private set; }

    internal Component Owner { get; }

    public void Stop() => IsDone = true;

    /// <summary>Runs until the next wait and returns it, or returns null if the coroutine has ended.</summary>
    internal Wait? Advance()
    {
        while (!IsDone && nestedSteps.TryPeek(out var innermostSteps))
        {
            if (!innermostSteps.MoveNext())
            {
                nestedSteps.Pop();
                continue;
            }
            var wait = innermostSteps.Current;
            if (wait.Kind == Wait.WaitKind.Steps)
            {
                nestedSteps.Push(wait.Steps!);
                continue;
            }
            // The steps may have stopped their own coroutine.
            if (IsDone) return null;
            return wait;
        }
        IsDone = true;
        return null;
    }
}
