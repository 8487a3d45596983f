namespace Whale.SportsBoard;

/// <summary>The computer player. It thinks on a background thread, so that animations continue.</summary>
public abstract class BoardGameOpponent : Component
{
    /// <summary>Shortest time between the child's move and the computer's answer, in seconds.</summary>
    const float ThinkingTime = 1;

    /// <summary>Cancels the move that the computer is thinking about.</summary>
    public void Stop() => StopCoroutines();

    protected void Answer<TMove>(Func<TMove> think, Action<TMove> move) => Run(Think(think, move));

    IEnumerator<Wait> Think<TMove>(Func<TMove> think, Action<TMove> move)
    {
        var best = Log.Watch(Task.Run(think));
        yield return Wait.Seconds(ThinkingTime);
        move(best.Result);
    }
}
