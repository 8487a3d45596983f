namespace Whale.SportsBoard;

/// <summary>The computer. It thinks on a thread of its own, while the picture goes on moving.</summary>
public abstract class BoardGameOpponent : Component
{
    /// <summary>Seconds from the child's move to its own.</summary>
    const float ThinkingTime = 1;

    /// <summary>Forgets what it was thinking about.</summary>
    public void Stop() => StopCoroutines();

    protected void Answer<TMove>(Func<TMove> think, Action<TMove> move) => Run(Think(think, move));

    IEnumerator<Wait> Think<TMove>(Func<TMove> think, Action<TMove> move)
    {
        var best = Log.Watch(Task.Run(think));
        yield return Wait.Seconds(ThinkingTime);
        move(best.Result);
    }
}
