namespace Whale.SportsBoard.FiveInARow;

/// <summary>The computer player, which has the white stones.</summary>
public sealed class GoAIManager : BoardGameOpponent
{
    public void Answer(GoGameManager game)
    {
        // The strategy runs on another thread, so it has its own dice and its own copy of the board.
        var dice = new Dice(Random.Range(0, int.MaxValue));
        var board = new BoardState(game.BoardState);
        var strategy = new Strategy(board, game.Strength, dice);
        ThinkAndMove(strategy.BestMove, game.TryPlacePiece);
    }
}
