using Whale.SportsBoard.FiveInARow;

namespace Whale.Tests.Games;

/// <summary>Plays five in a row like a child who overlooks half of the computer's threats.</summary>
sealed class FiveInARowPlayer(Play play)
{
    public static readonly int Centre = BoardState.SpotAt(6, 6);

    readonly Dice dice = new(1);

    GoGameManager Game => play.Get<GoGameManager>();

    public void PlaceStone(SimulatedChild child)
    {
        var isChildsTurn = Game.IsPlaying && Game.CurrentPlayer == Player.Black;
        if (!isChildsTurn) return;
        var spot = ChooseMove(Game.BoardState, dice);
        child.Tap(PositionOnScreen(spot));
    }

    public Vector2 PositionOnScreen(int spot) => play.World.Viewport.WorldToScreen(new(BoardState.PositionOf(spot), 0));

    /// <summary>
    /// Completes a row of five, usually stops the computer from doing so, and otherwise makes a move that looks good.
    /// </summary>
    public static int ChooseMove(BoardState board, Dice dice)
    {
        int[] moves = [.. board.Candidates];
        if (moves.Length == 0) return Centre;

        var winningMoves = Array.FindAll(moves, spot => board.CompletesFive(spot, Player.Black));
        if (winningMoves.Length > 0) return winningMoves[0];

        var blockingMoves = Array.FindAll(moves, spot => board.CompletesFive(spot, Player.White));
        if (blockingMoves.Length > 0 && dice.Chance(0.5f)) return blockingMoves[0];

        // The random part is the child's misjudgement.
        return moves.MaxBy(spot => board.Gain(spot, Player.Black) + dice.Range(0, 2000));
    }
}
