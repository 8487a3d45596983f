namespace Whale.SportsBoard.ChineseChess;

/// <summary>The rules of Chinese chess: how pieces move, and when a game is over.</summary>
public static class XqRuleEngine
{
    /// <summary>
    /// If the child can no longer attack, the game is a draw after this many moves without a capture. Otherwise it could go on for ever,
    /// because the computer looks only one move ahead, and may never find a way to win.
    /// </summary>
    const int MovesUntilDraw = 40;

    static readonly Cell[] StraightDirections = [Cell.Left, Cell.Right, Cell.Down, Cell.Up];
    static readonly Cell[] DiagonalDirections = [new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)];

    public static XqPieceColor Other(XqPieceColor color) => color == XqPieceColor.Red ? XqPieceColor.Black : XqPieceColor.Red;

    // ---- Rules for the whole game ----

    /// <summary>Returns all legal moves of a side. A side without a legal move has lost, whether its general is in check or not.</summary>
    public static IEnumerable<Move> GetPossibleMoves(BoardState position, XqPieceColor color) =>
        position.PointsOccupiedBy(color).SelectMany(from => GetPossibleMoves(position, from).Select(to => new Move(from, to)));

    /// <summary>Returns the points to which a piece can move without leaving its own general in check.</summary>
    public static IEnumerable<Cell> GetPossibleMoves(BoardState position, Cell from)
    {
        if (position[from] is not { } piece) return [];
        return GetPieceMoves(position, from, piece).Where(to =>
        {
            var newPosition = position.After(new(from, to));
            return !IsInCheck(newPosition, piece.Color);
        });
    }

    public static bool IsInCheck(BoardState position, XqPieceColor color)
    {
        var general = new PieceKind(XqPieceType.General, color);
        return position.PointsOccupiedBy(Other(color)).Any(CanCaptureGeneral);

        bool CanCaptureGeneral(Cell from)
        {
            var piece = position[from]!.Value;
            return GetPieceMoves(position, from, piece).Any(to => position[to] == general);
        }
    }

    /// <summary>
    /// Returns whether the game is a draw. It is if neither side can attack, or if only the computer can, but hasn't captured a piece for a
    /// long time.
    /// </summary>
    public static bool IsDraw(BoardState position, XqPieceColor childsColor)
    {
        if (CanAttack(position, childsColor)) return false;
        return !CanAttack(position, Other(childsColor)) || position.MovesSinceCapture >= MovesUntilDraw;
    }

    /// <summary>Returns whether a side has a piece that can cross the river.</summary>
    static bool CanAttack(BoardState position, XqPieceColor color)
    {
        var pieces = position.PointsOccupiedBy(color).Select(point => position[point]!.Value);
        return pieces.Any(piece =>
            piece.Type is XqPieceType.Chariot or XqPieceType.Horse or XqPieceType.Cannon or XqPieceType.Soldier);
    }

    // ---- Moves of each type of piece ----

    /// <summary>Returns the points to which a piece can move, including moves that would leave its own general in check.</summary>
    static IEnumerable<Cell> GetPieceMoves(BoardState position, Cell from, PieceKind piece)
    {
        var moves = piece.Type switch
        {
            XqPieceType.General => GetGeneralMoves(position, from, piece.Color),
            XqPieceType.Advisor => GetAdvisorMoves(from, piece.Color),
            XqPieceType.Elephant => GetElephantMoves(position, from, piece.Color),
            XqPieceType.Chariot => StraightDirections.SelectMany(direction => GetChariotMoves(position, from, direction)),
            XqPieceType.Horse => StraightDirections.SelectMany(direction => GetHorseMoves(position, from, direction)),
            XqPieceType.Cannon => StraightDirections.SelectMany(direction => GetCannonMoves(position, from, direction)),
            _ => GetSoldierMoves(from, piece.Color),
        };
        return moves.Where(to => BoardState.IsValidPosition(to) && position[to]?.Color != piece.Color);
    }

    static bool IsInPalace(Cell point, XqPieceColor color)
    {
        var isOnLastRanks = color == XqPieceColor.Red ? point.Y <= 2 : point.Y >= 7;
        return isOnLastRanks && point.X is >= 3 and <= 5;
    }

    public static bool HasCrossedRiver(Cell point, XqPieceColor color) => color == XqPieceColor.Red ? point.Y >= 5 : point.Y <= 4;

    static IEnumerable<Cell> GetGeneralMoves(BoardState position, Cell from, XqPieceColor color)
    {
        var neighbours = StraightDirections.Select(direction => from + direction);
        return neighbours.Where(to => IsInPalace(to, color)).Concat(GetFacedGeneral(position, from));
    }

    /// <summary>
    /// Returns the opposing general's cell if no piece stands between the two generals. This counts as a possible capture, so a side that
    /// opens the line between them leaves its own general in check.
    /// </summary>
    static IEnumerable<Cell> GetFacedGeneral(BoardState position, Cell from) =>
        GetChariotMoves(position, from, Cell.Up).Concat(GetChariotMoves(position, from, Cell.Down))
            .Where(to => position[to]?.Type == XqPieceType.General);

    static IEnumerable<Cell> GetAdvisorMoves(Cell from, XqPieceColor color) =>
        DiagonalDirections.Select(direction => from + direction).Where(to => IsInPalace(to, color));

    /// <summary>An elephant moves two points diagonally, unless a piece stands between them.</summary>
    static IEnumerable<Cell> GetElephantMoves(BoardState position, Cell from, XqPieceColor color)
    {
        // Points outside the board count as free here. The caller removes the moves that lead there.
        var freeDirections = DiagonalDirections.Where(direction => position[from + direction] == null);
        return freeDirections.Select(direction => from + direction + direction).Where(to => !HasCrossedRiver(to, color));
    }

    /// <summary>Returns the points in a direction, up to and including the first one with a piece.</summary>
    static IEnumerable<Cell> GetChariotMoves(BoardState position, Cell from, Cell direction)
    {
        for (var to = from + direction; BoardState.IsValidPosition(to); to += direction)
        {
            yield return to;
            if (position[to] != null) break;
        }
    }

    /// <summary>A horse moves one point straight and then one diagonally, unless the first point is occupied.</summary>
    static IEnumerable<Cell> GetHorseMoves(BoardState position, Cell from, Cell direction)
    {
        if (position[from + direction] != null) return [];
        var ahead = from + direction + direction;
        var aside = new Cell(direction.Y, direction.X);
        return [ahead + aside, ahead - aside];
    }

    /// <summary>A cannon moves like a chariot, but has to jump over exactly one piece to capture another.</summary>
    static IEnumerable<Cell> GetCannonMoves(BoardState position, Cell from, Cell direction)
    {
        var hasJumped = false;
        for (var to = from + direction; BoardState.IsValidPosition(to); to += direction)
        {
            var isFree = position[to] == null;
            var canCapture = !isFree && hasJumped;
            var canMoveWithoutCapture = isFree && !hasJumped;
            if (canMoveWithoutCapture || canCapture) yield return to;
            if (canCapture) break;
            if (!isFree) hasJumped = true;
        }
    }

    /// <summary>
    /// Returns the point ahead of a soldier. If the soldier has crossed the river, also returns the points to its left and right.
    /// </summary>
    static IEnumerable<Cell> GetSoldierMoves(Cell from, XqPieceColor color)
    {
        var ahead = from + (color == XqPieceColor.Red ? Cell.Up : Cell.Down);
        return HasCrossedRiver(from, color) ? [ahead, from + Cell.Left, from + Cell.Right] : [ahead];
    }
}
