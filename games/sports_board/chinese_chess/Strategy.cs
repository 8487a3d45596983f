namespace Whale.SportsBoard.ChineseChess;

/// <summary>
/// Chooses the computer's moves. On the highest difficulty it always chooses the best move, and on the lower ones some or all moves are
/// random.
/// </summary>
/// <param name="color">Colour of the computer's pieces.</param>
public sealed class Strategy(BoardState position, XqPieceColor color, int difficulty, Dice dice)
{
    // Values of a move, on the same scale as the values of captured pieces.
    const int MateValue = 550;
    const int CheckValue = 50;
    const int CentralChariotValue = 5;
    const int CrossedRiverValue = 10;

    /// <summary>For each difficulty, the chance that the computer makes the best move instead of a random one.</summary>
    static readonly float[] BestMoveChances = [0, 0.7f, 1];

    /// <summary>Returns the best move, or a random one if the computer overlooks the best one on this difficulty.</summary>
    public Move GetBestMove()
    {
        Move[] moves = [.. XqRuleEngine.GetPossibleMoves(position, color)];
        var choosesBest = dice.Chance(BestMoveChances[difficulty - 1]);
        return choosesBest ? moves.MaxBy(EvaluateMove) : dice.Pick(moves);
    }

    int EvaluateMove(Move move)
    {
        var value = position[move.To] is { } capturedPiece ? GetPieceValue(capturedPiece.Type) : 0;

        var newPosition = position.After(move);
        var childsColor = XqRuleEngine.Other(color);
        var isMate = !XqRuleEngine.GetPossibleMoves(newPosition, childsColor).Any();
        if (isMate) value += MateValue;
        else if (XqRuleEngine.IsInCheck(newPosition, childsColor)) value += CheckValue;

        var type = position[move.From]!.Value.Type;
        var isOnCentralColumns = move.To.X is >= 3 and <= 5;
        var hasCrossedRiver = XqRuleEngine.HasCrossedRiver(move.To, color);
        if (type == XqPieceType.Chariot && isOnCentralColumns) value += CentralChariotValue;
        if (type == XqPieceType.Soldier && hasCrossedRiver) value += CrossedRiverValue;

        // All values are multiples of 5, so luck decides only among equally good moves.
        return value + dice.Range(0, 3);
    }

    static int GetPieceValue(XqPieceType type) => type switch
    {
        XqPieceType.Chariot => 50,
        XqPieceType.Horse or XqPieceType.Cannon => 40,
        XqPieceType.Soldier => 10,
        _ => 20,
    };
}
