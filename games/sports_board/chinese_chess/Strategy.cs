namespace Whale.SportsBoard.ChineseChess;

/// <summary>
/// Chooses the computer's moves. On the highest difficulty it always chooses the best move, and on the lower ones some or all moves are
/// random.
/// </summary>
public sealed class Strategy(Position position, int difficulty, Dice dice)
{
    const int MateWorth = 550;
    const int CheckWorth = 50;

    /// <summary>For each difficulty, the chance that the computer makes the best move instead of a random one.</summary>
    static readonly float[] BestMoveChances = [0, 0.7f, 1];

    public Move GetBestMove()
    {
        Move[] moves = [.. XqRuleEngine.GetPossibleMoves(position, XqPieceColor.Black)];
        return dice.Chance(BestMoveChances[difficulty - 1]) ? moves.MaxBy(EvaluateMove) : dice.Pick(moves);
    }

    int EvaluateMove(Move move)
    {
        var after = position.After(move);
        var worth = position[move.To] is { } taken ? GetPieceValue(taken.Type) : 0;
        if (!XqRuleEngine.GetPossibleMoves(after, XqPieceColor.Red).Any()) worth += MateWorth;
        else if (XqRuleEngine.IsInCheck(after, XqPieceColor.Red)) worth += CheckWorth;
        worth += position[move.From]!.Value.Type switch
        {
            XqPieceType.Chariot when move.To.X is >= 3 and <= 5 => 5,
            XqPieceType.Soldier when move.To.Y <= 4 => 10,
            _ => 0,
        };
        return worth + dice.Range(0, 3);
    }

    static int GetPieceValue(XqPieceType type) => type switch
    {
        XqPieceType.Chariot => 50,
        XqPieceType.Horse or XqPieceType.Cannon => 40,
        XqPieceType.Soldier => 10,
        _ => 20,
    };
}
