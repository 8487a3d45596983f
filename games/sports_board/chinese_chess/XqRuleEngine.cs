namespace Whale.SportsBoard.ChineseChess;

/// <summary>The rules of Chinese chess: how pieces move, and when a game is over.</summary>
public static class XqRuleEngine
{
    static readonly Cell[] Sides = [Cell.Left, Cell.Right, Cell.Down, Cell.Up];
    static readonly Cell[] Corners = [new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)];

    public static XqPieceColor Other(XqPieceColor color) => color == XqPieceColor.Red ? XqPieceColor.Black : XqPieceColor.Red;

    // ---- Rules for the whole game ----

    /// <summary>Returns all legal moves of a side. A side without a legal move has lost, whether its general is in check or not.</summary>
    public static IEnumerable<Move> GetPossibleMoves(Position position, XqPieceColor color) =>
        position.PiecesOf(color).SelectMany(from => GetPossibleMoves(position, from).Select(to => new Move(from, to)));

    public static IEnumerable<Cell> GetPossibleMoves(Position position, Cell from) => position[from] is { } piece
        ? GetPieceMoves(position, from, piece).Where(to => !IsInCheck(position.After(new(from, to)), piece.Color))
        : [];

    public static bool IsInCheck(Position position, XqPieceColor color)
    {
        var general = new Piece(XqPieceType.General, color);
        return position.PiecesOf(Other(color)).Any(from => GetPieceMoves(position, from, position[from]!.Value).Any(to => position[to] == general));
    }

    /// <summary>Returns whether neither side has a piece that can cross the river.</summary>
    public static bool IsDraw(Position position) => !Position.Points.Any(point => position[point]?.Type >= XqPieceType.Chariot);

    // ---- Moves of each type of piece ----

    /// <summary>Returns the points to which a piece can move, including moves that would leave its own general in check.</summary>
    static IEnumerable<Cell> GetPieceMoves(Position position, Cell from, Piece piece)
    {
        var moves = piece.Type switch
        {
            XqPieceType.General => Sides.Select(direction => from + direction).Where(to => IsInPalace(to, piece.Color)).Concat(GetFacedGeneral(position, from)),
            XqPieceType.Advisor => Corners.Select(direction => from + direction).Where(to => IsInPalace(to, piece.Color)),
            XqPieceType.Elephant => Corners.Where(direction => position[from + direction] == null).Select(direction => from + direction + direction).Where(to => !HasCrossedRiver(to, piece.Color)),
            XqPieceType.Chariot => Sides.SelectMany(direction => GetChariotMoves(position, from, direction)),
            XqPieceType.Horse => Sides.Where(direction => position[from + direction] == null).SelectMany(direction => GetHorseMoves(from, direction)),
            XqPieceType.Cannon => Sides.SelectMany(direction => GetCannonMoves(position, from, direction)),
            _ => GetSoldierMoves(from, piece.Color),
        };
        return moves.Where(to => Position.IsValidPosition(to) && position[to]?.Color != piece.Color);
    }

    static bool IsInPalace(Cell point, XqPieceColor color) => point.X is >= 3 and <= 5 && (color == XqPieceColor.Red ? point.Y <= 2 : point.Y >= 7);
    static bool HasCrossedRiver(Cell point, XqPieceColor color) => color == XqPieceColor.Red ? point.Y >= 5 : point.Y <= 4;

    /// <summary>Returns the opposing general's cell if no piece stands between the two generals.</summary>
    static IEnumerable<Cell> GetFacedGeneral(Position position, Cell from) =>
        GetChariotMoves(position, from, Cell.Up).Concat(GetChariotMoves(position, from, Cell.Down))
            .Where(to => position[to]?.Type == XqPieceType.General);

    /// <summary>Returns the points in a direction, up to and including the first one with a piece.</summary>
    static IEnumerable<Cell> GetChariotMoves(Position position, Cell from, Cell direction)
    {
        for (var to = from + direction; Position.IsValidPosition(to); to += direction)
        {
            yield return to;
            if (position[to] != null) break;
        }
    }

    static IEnumerable<Cell> GetHorseMoves(Cell from, Cell direction)
    {
        var (ahead, aside) = (from + direction + direction, new Cell(direction.Y, direction.X));
        return [ahead + aside, ahead - aside];
    }

    static IEnumerable<Cell> GetCannonMoves(Position position, Cell from, Cell direction)
    {
        var hasScreen = false;
        for (var to = from + direction; Position.IsValidPosition(to); to += direction)
        {
            var isFree = position[to] == null;
            if (isFree != hasScreen) yield return to;
            if (isFree) continue;
            if (hasScreen) break;
            hasScreen = true;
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
