namespace Whale.Engine;

/// <summary>A method that runs over several frames. It pauses at each <see cref="Wait"/> that it yields.</summary>
public sealed class Coroutine
{
    readonly Stack<IEnumerator<Wait>> steps = new();

    internal Coroutine(Component owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        this.steps.Push(steps);
    }

    public bool IsDone { get; private set; }

    internal Component Owner { get; }

    public void Stop() => IsDone = true;

    /// <summary>Runs until the next wait. Returns false if the coroutine has ended.</summary>
    internal bool Advance(out Wait wait)
    {
        wait = default;
        while (!IsDone && steps.TryPeek(out var top))
        {
            if (!top.MoveNext())
            {
                steps.Pop();
                continue;
            }
            if (top.Current.Until != Wait.Kind.Steps)
            {
                wait = top.Current;
                return !IsDone;
            }
            steps.Push((IEnumerator<Wait>)top.Current.Target!);
        }
        IsDone = true;
        return false;
    }
}
