namespace Whale.SportsBoard.ChineseChess;

/// <summary>The pieces on the 9 x 10 points of the board. A board state is immutable, and each move creates a new one.</summary>
public sealed class BoardState
{
    public const int BOARD_WIDTH = 9;
    public const int BOARD_HEIGHT = 10;

    /// <summary>
    /// Letters that stand for the types of pieces, in the order of <see cref="XqPieceType"/>. R is the chariot, because C is the cannon.
    /// </summary>
    const string Letters = "GAERHCS";

    // Must be declared before Start, whose initialiser uses these points.
    public static readonly IReadOnlyList<Cell> Points =
    [
        .. from x in Enumerable.Range(0, BOARD_WIDTH)
           from y in Enumerable.Range(0, BOARD_HEIGHT)
           select new Cell(x, y),
    ];

    public static readonly BoardState Start = new("""
        rheagaehr
        .........
        .c.....c.
        s.s.s.s.s
        .........
        .........
        S.S.S.S.S
        .C.....C.
        .........
        RHEAGAEHR
        """);

    readonly PieceKind?[,] board;

    /// <summary>Number of moves since the last capture, or since the start of the game. The moves of both sides count.</summary>
    public int MovesSinceCapture { get; }

    /// <summary>
    /// Reads a position from ten lines of text, with the black side at the top. Capital letters are red pieces, small letters are black
    /// pieces, and dots are empty points.
    /// </summary>
    public BoardState(string text)
    {
        var rows = text.Split('\n');
        board = new PieceKind?[BOARD_WIDTH, BOARD_HEIGHT];
        foreach (var (x, y) in Points)
        {
            var letter = rows[BOARD_HEIGHT - 1 - y][x];
            if (letter == '.') continue;
            var type = (XqPieceType)Letters.IndexOf(char.ToUpperInvariant(letter));
            var color = char.IsUpper(letter) ? XqPieceColor.Red : XqPieceColor.Black;
            board[x, y] = new(type, color);
        }
    }

    BoardState(BoardState previous, Move move)
    {
        board = (PieceKind?[,])previous.board.Clone();
        board[move.To.X, move.To.Y] = previous[move.From];
        board[move.From.X, move.From.Y] = null;
        var isCapture = previous[move.To] != null;
        MovesSinceCapture = isCapture ? 0 : previous.MovesSinceCapture + 1;
    }

    /// <summary>Returns the piece on a point, or null if the point is empty or outside the board.</summary>
    public PieceKind? this[Cell point] => IsValidPosition(point) ? board[point.X, point.Y] : null;

    /// <summary>Returns whether the point is on the board.</summary>
    public static bool IsValidPosition(Cell point) => point is { X: >= 0 and < BOARD_WIDTH, Y: >= 0 and < BOARD_HEIGHT };

    public BoardState After(Move move) => new(this, move);

    /// <summary>Returns the points occupied by a side's pieces.</summary>
    public IEnumerable<Cell> PointsOccupiedBy(XqPieceColor color) => Points.Where(point => this[point]?.Color == color);
}
