namespace Whale.SportsBoard;

/// <summary>The computer player. It thinks on a background thread, so that animations continue.</summary>
public abstract class BoardGameOpponent : Component
{
    /// <summary>Shortest time between the child's move and the computer's answer, in seconds.</summary>
    public float thinkingTime = 1;

    /// <summary>Cancels the move that the computer is thinking about.</summary>
    public void Stop() => StopCoroutines();

    /// <summary>Lets the computer think for a moment, and then make its move.</summary>
    /// <param name="chooseMove">Called on a background thread.</param>
    /// <param name="makeMove">Called with the chosen move, on the thread of the game.</param>
    protected void ThinkAndMove<TMove>(BoardGame game, Func<TMove> chooseMove, Action<TMove> makeMove) =>
        Run(Think(game, chooseMove, makeMove));

    IEnumerator<Wait> Think<TMove>(BoardGame game, Func<TMove> chooseMove, Action<TMove> makeMove)
    {
        var move = Log.Watch(Task.Run(chooseMove));
        yield return Wait.Seconds(thinkingTime);
        makeMove(move.Result); // If the computer is still thinking, the game stops until the move is found.
        game.ExpectLateTaps(Game.UsualReaction); // The child hasn't seen the move yet.
    }
}
