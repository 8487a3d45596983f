namespace Whale.Kit;

/// <summary>
/// A grid of cells, each of which is free or contains one piece. Moves the pieces, and reports which cells the player touches. Destroying a
/// piece frees its cell.
/// </summary>
/// <typeparam name="T">The kind of pieces: nodes, or components whose nodes lie on the board.</typeparam>
public sealed class Board<T>(int columns, int rows, float cellSize) : Drawable where T : Entity
{
    /// <summary>Width of the board's edge around the cells, in cell widths.</summary>
    const float EdgeWidth = 0.14f;

    /// <summary>Seconds that a piece takes to fall one cell.</summary>
    const float FallSeconds = 0.22f;

    /// <summary>
    /// If a column gets at most this many new pieces, they fall into it from above the board. More pieces would make the upper cells flash
    /// as they pass one after another, so each of them only falls half a cell.
    /// </summary>
    const int MaxFallingPieces = 3;

    /// <summary>
    /// A position is in a corner of a cell if its horizontal and its vertical distance from the centre add up to more than this, in cell
    /// widths. If <see cref="AllowsDiagonalDrag"/> is true, dragging across such a corner doesn't enter the cell.
    /// </summary>
    const float MaxSumOfDistances = 0.75f;

    /// <summary>Colour of the cells on a light board. It is dark enough to be visible to a weak eye.</summary>
    static readonly Color CellColorOnLightBoard = Color.Hex("#B3CBE6");

    /// <summary>The piece on each cell, and the animation with which it moves there. Both are null on a free cell.</summary>
    readonly (T? Piece, Tween? Move)[,] slots = new (T?, Tween?)[columns, rows];
    Node? pieceParent;

    /// <summary>The last cell that the finger has touched, or null if no finger is down.</summary>
    Cell? cellUnderFinger;

    public int Columns => columns;
    public int Rows => rows;
    public Color Color { get; set; } = Theme.White;

    /// <summary>Duration of a move or a swap, in seconds.</summary>
    public float MoveTime { get; set; } = 0.18f;

    // ---- Cells and pieces ----

    /// <summary>Returns the piece on a cell, or null if the cell is free or outside the board.</summary>
    public T? PieceAt(Cell cell)
    {
        if (!Contains(cell)) return null;
        var piece = slots[cell.X, cell.Y].Piece;
        return piece ? piece : null; // A destroyed piece converts to false.
    }

    public bool Contains(Cell cell) => cell.X >= 0 && cell.Y >= 0 && cell.X < columns && cell.Y < rows;
    public bool IsFree(Cell cell) => Contains(cell) && !PieceAt(cell);

    /// <summary>All cells, row by row from the bottom.</summary>
    public IEnumerable<Cell> Cells => CellsFrom(Cell.Down);

    /// <summary>
    /// Returns all cells, starting at one side of the board: <see cref="Cell.Up"/> begins with the top row. Use this order to move pieces
    /// towards that side.
    /// </summary>
    public IEnumerable<Cell> CellsFrom(Cell side) =>
        from y in Enumerable.Range(0, rows)
        from x in Enumerable.Range(0, columns)
        orderby x * side.X + y * side.Y descending // The sum is largest at the given side. For Cell.Down it is -y.
        select new Cell(x, y);

    public IEnumerable<T> Pieces => Cells.Select(PieceAt).OfType<T>();

    /// <summary>Returns the cell of a piece, which must be on the board.</summary>
    public Cell CellOf(T piece) => Cells.First(cell => PieceAt(cell) == piece);

    /// <summary>Returns the farthest cell that a piece can reach in this direction without meeting another piece.</summary>
    public Cell Farthest(Cell from, Cell direction)
    {
        while (IsFree(from + direction)) from += direction;
        return from;
    }

    /// <summary>Returns the centre of a cell, relative to the centre of the board.</summary>
    public Vector2 PositionOf(Cell cell) => new Vector2(cell.X + 0.5f - columns / 2f, cell.Y + 0.5f - rows / 2f) * cellSize;

    // ---- Moving pieces ----

    /// <summary>Places a piece on a free cell, without an animation.</summary>
    public void Put(T piece, Cell cell)
    {
        piece.ToNode().SetParent(PieceParent, keepPosition: false);
        piece.ToNode().LocalPosition2D = PositionOf(cell);
        slots[cell.X, cell.Y] = (piece, null);
    }

    /// <summary>
    /// Removes the piece from a cell and returns it. The piece stays visible, so that the game can animate how it disappears.
    /// </summary>
    public T? RemovePiece(Cell cell)
    {
        var piece = PieceAt(cell);
        slots[cell.X, cell.Y].Move?.Stop();
        slots[cell.X, cell.Y] = default;
        return piece;
    }

    /// <summary>
    /// Moves a piece to another cell. A coroutine can wait until the piece has arrived: <c>yield return board.Move(from, to);</c>
    /// </summary>
    public Wait Move(Cell from, Cell to)
    {
        if (RemovePiece(from) is { } piece) MovePiece(piece, to, MoveTime, Ease.InOut);
        return UntilStill;
    }

    /// <summary>Moves each of two pieces to the cell of the other one. One of the cells may be free.</summary>
    public Wait Swap(Cell a, Cell b)
    {
        var pieceFromB = RemovePiece(b);
        Move(a, b);
        if (pieceFromB) MovePiece(pieceFromB, a, MoveTime, Ease.InOut);
        return UntilStill;
    }

    /// <summary>Lets all pieces fall into the free cells below them.</summary>
    public Wait DropPieces()
    {
        // Begins with the lowest row, so that the pieces above fall into the cells that have just become free.
        foreach (var cell in Cells)
        {
            if (IsFree(cell)) continue;
            var landingCell = Farthest(cell, Cell.Down);
            if (landingCell == cell) continue;
            var piece = RemovePiece(cell)!;
            Drop(piece, landingCell, cell.Y - landingCell.Y);
        }
        return UntilStill;
    }

    /// <summary>Fills all free cells with new pieces, which fall from above.</summary>
    /// <param name="make">Creates the piece for a cell.</param>
    public Wait Refill(Func<Cell, T> make)
    {
        // Hides the new pieces until they reach the board. OnUpdate ends this when all have landed.
        PieceParent.Get<ClipToBox>()!.IsEnabled = true;
        var freeColumns = Cells.Where(IsFree).ToLookup(cell => cell.X);
        foreach (var freeCells in freeColumns)
        {
            var pieceCount = freeCells.Count();
            var fallDistance = pieceCount <= MaxFallingPieces ? pieceCount : 0.5f;
            foreach (var cell in freeCells)
            {
                var piece = make(cell);
                Put(piece, cell);
                piece.ToNode().LocalPosition2D += new Vector2(0, fallDistance * cellSize);
                Drop(piece, cell, fallDistance);
            }
        }
        return UntilStill;
    }

    /// <param name="distance">Distance in cells. A falling piece gets faster, so the time grows with the square root.</param>
    void Drop(T piece, Cell to, float distance) => MovePiece(piece, to, FallSeconds * MathF.Sqrt(distance), Ease.OutBounce);

    void MovePiece(T piece, Cell to, float seconds, Func<float, float> ease)
    {
        var move = piece.MoveToLocal(PositionOf(to), seconds).Ease(ease);
        slots[to.X, to.Y] = (piece, move);
    }

    /// <summary>Waits until all pieces have stopped moving.</summary>
    Wait UntilStill => Wait.While(() => IsMoving);

    bool IsMoving
    {
        get
        {
            foreach (var slot in slots)
            {
                if (slot is { Piece.IsDestroyed: false, Move.IsOver: false }) return true;
            }
            return false;
        }
    }

    /// <summary>The parent node of all pieces.</summary>
    Node PieceParent
    {
        get
        {
            // The game may put pieces on the board before `OnCreate` is called.
            if (!pieceParent) CreatePieceParent();
            return pieceParent!;
        }
    }

    /// <summary>Creates the parent node of the pieces, and sets the size of the board.</summary>
    void CreatePieceParent()
    {
        var boardSize = new Vector2(columns, rows) * cellSize;
        Node.GetOrAdd<Box>().Size = boardSize;
        pieceParent = Node.AddChild("Pieces");
        pieceParent.Add(new Box { Size = boardSize + new Vector2(EdgeWidth * 2 * cellSize) });
        pieceParent.Add(new ClipToBox { IsEnabled = false });
    }

    // ---- Input ----

    /// <summary>Raised when the player presses a cell.</summary>
    public Signal<Cell> Pressed { get; } = new();

    /// <summary>
    /// Raised for each further cell that the player drags across. No cell is skipped, even in a fast drag. While the finger is beside the
    /// board, the nearest cell counts, because children often slide off the outermost ones.
    /// </summary>
    public Signal<Cell> Entered { get; } = new();

    /// <summary>Raised when the player lifts the finger that has pressed a cell.</summary>
    public Signal Released { get; } = new();

    /// <summary>
    /// Whether the player can drag diagonally from one cell to the next. If not, a diagonal drag first enters the cell to the left or
    /// right.
    /// </summary>
    public bool AllowsDiagonalDrag { get; set; }

    protected override void OnCreate()
    {
        if (!pieceParent) CreatePieceParent();
    }

    protected override void OnPointerPress()
    {
        var cell = NearestCell(Input.PointerPosition, out _);
        cellUnderFinger = cell;
        Pressed.Raise(cell);
    }

    protected override void OnUpdate()
    {
        if (cellUnderFinger != null) FollowFinger();
        var clip = PieceParent.Get<ClipToBox>()!;
        if (clip.IsEnabled) clip.IsEnabled = IsMoving;
    }

    protected override void OnPointerRelease()
    {
        if (cellUnderFinger == null) return;
        FollowFinger();
        cellUnderFinger = null;
        Released.Raise();
    }

    void FollowFinger()
    {
        // These points are so close together that even a fast finger skips no cell.
        foreach (var point in Input.PointerPath)
        {
            var lastCell = cellUnderFinger!.Value;
            var cell = NearestCell(point, out var isInCorner);
            if (cell == lastCell) continue;
            if (AllowsDiagonalDrag && isInCorner) continue;

            var isDiagonalStep = cell.Touches(lastCell) && !cell.IsBeside(lastCell);
            if (isDiagonalStep && !AllowsDiagonalDrag) Enter(cell with { Y = lastCell.Y });
            Enter(cell);
        }
    }

    void Enter(Cell cell)
    {
        cellUnderFinger = cell;
        Entered.Raise(cell);
    }

    Cell NearestCell(Vector2 screenPoint, out bool isInCorner)
    {
        var localPosition = PieceParent.Get<Box>()!.ScreenToLocal(screenPoint);
        var centerOfFirstCell = PositionOf(new Cell(0, 0));
        var positionInCells = (localPosition - centerOfFirstCell) / cellSize; // Whole numbers are the centres of cells.
        var column = Math.Clamp((int)MathF.Round(positionInCells.X), 0, columns - 1);
        var row = Math.Clamp((int)MathF.Round(positionInCells.Y), 0, rows - 1);
        var cell = new Cell(column, row);
        var sumOfDistances = MathF.Abs(positionInCells.X - cell.X) + MathF.Abs(positionInCells.Y - cell.Y);
        isInCorner = sumOfDistances > MaxSumOfDistances;
        return cell;
    }

    protected override void Draw(Painter painter)
    {
        var board = Area.Grown(EdgeWidth * cellSize);
        var boardRadius = 0.34f * cellSize;
        var shadow = board.Moved(new Vector2(0, -0.1f * cellSize));
        var coversMiddleOfShadow = Color.A >= 1;
        painter.Shadow(shadow, boardRadius, blur: 0.22f * cellSize, Theme.Ink.WithAlpha(0.25f), isCovered: coversMiddleOfShadow);
        painter.RoundedRect(board, boardRadius, Color);

        var cellColor = Theme.IsLight(Color) ? CellColorOnLightBoard : Color.Lerp(Color, Theme.White, 0.14f);
        foreach (var cell in Cells)
        {
            var square = Rect.Around(Area.Center + PositionOf(cell), new(0.92f * cellSize));
            painter.RoundedRect(square, 0.22f * cellSize, cellColor);
        }
    }
}
