namespace Whale.SportsBoard.FiveInARow;

/// <summary>The computer player, which has the white stones.</summary>
public sealed class GoAIManager : BoardGameOpponent
{
    /// <summary>Whether the computer makes mistakes in the first ten levels, so that a child can win.</summary>
    public bool childFriendlyMode = true;

    /// <summary>
    /// Number of moves that the computer looks ahead: 2 or 3. It only looks ahead from level 11 on, and by 3 moves only from level 16 on.
    /// </summary>
    public int calculationDepth = 2;

    /// <summary>Whether the computer is faster when it looks ahead. It then examines 12 moves in each position instead of 20.</summary>
    public bool enablePerformanceMode = true;

    public void Answer(GoGameManager game)
    {
        // The strategy runs on another thread, so it has its own dice and its own copy of the board.
        var dice = new Dice(Random.Range(0, int.MaxValue));
        var board = new BoardState(game.BoardState);
        var maxDepth = game.Strength > 15 ? 3 : 2;
        var strategy = new Strategy(board, game.Strength, dice)
        {
            IsFriendly = childFriendlyMode,
            SearchDepth = Math.Clamp(calculationDepth, 2, maxDepth),
            SearchWidth = enablePerformanceMode ? 12 : 20,
        };
        ThinkAndMove(game, strategy.BestMove, game.TryPlacePiece);
    }
}
