using Whale.SportsBoard.ChineseChess;
using static Whale.SportsBoard.ChineseChess.XqRuleEngine;

namespace Whale.Tests.Games;

/// <summary>Plays Chinese chess like a beginner, who captures whatever they can.</summary>
sealed class ChineseChessPlayer(Play play)
{
    readonly Dice dice = new(3);

    // The child's next move, and the position for which it was chosen.
    BoardState? plannedPosition;
    Move? plannedMove;

    XqGameManager Game => play.Get<XqGameManager>();

    /// <summary>Taps the piece to move, and then its goal.</summary>
    public void MakeMove(SimulatedChild child)
    {
        if (!Game.IsChildsTurn) return;
        if (plannedPosition != Game.BoardState)
        {
            plannedPosition = Game.BoardState;
            plannedMove = ChooseMove(Game.BoardState, dice);
        }
        if (plannedMove is not { } move) return;

        var isPieceSelected = play.World.FindAll<XqPiece>().Exists(piece => piece.glow.Node.IsActive);
        var nextPoint = isPieceSelected ? move.To : move.From;
        child.Tap(PositionOnScreen(nextPoint));
    }

    public Vector2 PositionOnScreen(Cell point) => play.World.Viewport.WorldToScreen(new(PositionInWorld(point), 0));

    /// <summary>The middle of the board is at (0, 0), and its lines are one unit apart.</summary>
    public static Vector2 PositionInWorld(Cell point) => new(point.X - 4, point.Y - 4.5f);

    /// <summary>
    /// Returns the child's move, or null if there is none. The child always sees a winning move. Otherwise, they usually capture a piece,
    /// even if they lose a better one.
    /// </summary>
    public static Move? ChooseMove(BoardState position, Dice dice)
    {
        Move[] moves = [.. GetPossibleMoves(position, XqPieceColor.Red)];
        return moves.Length == 0 ? null : moves.MaxBy(Appeal);

        int Appeal(Move move)
        {
            var captures = position[move.To] != null;
            var wins = !GetPossibleMoves(position.After(move), XqPieceColor.Black).Any();
            var whim = dice.Range(0, 12);
            return (captures ? 10 : 0) + (wins ? 100 : 0) + whim;
        }
    }
}
