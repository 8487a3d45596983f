namespace Whale.SportsBoard.FiveInARow;

/// <summary>Plays the white stones. It thinks on a thread of its own, while the picture goes on moving.</summary>
public sealed class GoAIManager : Component
{
    /// <summary>Seconds from the child's move to its own.</summary>
    public float thinkingTime = 1;

    public void OnCurrentPlayerChanged(Player player)
    {
        StopRoutines();
        if (player == Player.White) Run(Think(GoGameManager.Instance!));
    }

    IEnumerator<Wait> Think(GoGameManager game)
    {
        var strategy = new Strategy(new Position(game.Position), game.CurrentLevel, new Dice(Random.Range(0, int.MaxValue)));
        var move = Log.Watch(Task.Run(strategy.BestMove));
        yield return Wait.Seconds(thinkingTime);
        game.TryPlacePiece(move.Result);
    }
}
