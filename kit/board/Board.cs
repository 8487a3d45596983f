namespace Whale.Kit;

/// <summary>
/// A grid of cells, each free or with one piece of the game. Finds and moves the pieces, and reports which cells the finger touches.
/// Destroying a piece frees its cell.
/// </summary>
public sealed class Board<T>(int columns, int rows, float cellSize) : Drawable where T : Entity
{
    const float Rim = 0.14f;

    /// <summary>Seconds of a fall by one cell.</summary>
    const float FallTime = 0.22f;

    /// <summary>At most this many new pieces rush down a column. More of them would flash.</summary>
    const int MostFalling = 3;

    /// <summary>
    /// Distance from the middle of a cell, in cells, beyond which the finger only touches a corner. A diagonal path crosses corners of
    /// other cells.
    /// </summary>
    const float Reach = 0.75f;

    /// <summary>Colour of the cells on a light board, dark enough for weak eyes.</summary>
    static readonly Color LightGround = Color.Hex("#B3CBE6");

    readonly (T? Piece, Tween? Move)[,] slots = new (T?, Tween?)[columns, rows];
    Node? pieces;
    Cell? met;

    public int Columns => columns;
    public int Rows => rows;
    public Color Color { get; set; } = Theme.White;

    /// <summary>Seconds that a move or a swap takes.</summary>
    public float MoveTime { get; set; } = 0.18f;

    // ---- Cells and pieces ----

    /// <summary>Returns the piece on a cell, or null if the cell is free or outside the board.</summary>
    public T? PieceAt(Cell cell) => Has(cell) && slots[cell.X, cell.Y].Piece is { IsDestroyed: false } piece ? piece : null;

    public bool Has(Cell cell) => cell.X >= 0 && cell.Y >= 0 && cell.X < columns && cell.Y < rows;
    public bool IsFree(Cell cell) => Has(cell) && !PieceAt(cell);

    /// <summary>All cells, row by row from the bottom.</summary>
    public IEnumerable<Cell> Cells => CellsFrom(Cell.Down);

    /// <summary>Returns all cells, beginning at one side of the board, so that pieces can move towards that side in this order.</summary>
    public IEnumerable<Cell> CellsFrom(Cell side) =>
        from y in Enumerable.Range(0, rows)
        from x in Enumerable.Range(0, columns)
        orderby -(x * side.X + y * side.Y)
        select new Cell(x, y);

    public IEnumerable<T> Pieces => Cells.Select(PieceAt).OfType<T>();
    public Cell CellOf(T piece) => Cells.First(cell => PieceAt(cell) == piece);

    /// <summary>Returns the last free cell that a piece can reach in this direction.</summary>
    public Cell Farthest(Cell from, Cell direction)
    {
        while (IsFree(from + direction)) from += direction;
        return from;
    }

    /// <summary>Returns the middle of a cell, relative to the middle of the board.</summary>
    public Vector2 PositionOf(Cell cell) => new Vector2(cell.X + 0.5f - columns / 2f, cell.Y + 0.5f - rows / 2f) * cellSize;

    // ---- Moving pieces ----

    public void Put(T piece, Cell cell)
    {
        piece.ToNode().SetParent(Pile, keepPosition: false);
        piece.ToNode().LocalPosition2D = PositionOf(cell);
        slots[cell.X, cell.Y] = (piece, null);
    }

    /// <summary>Frees a cell and returns its piece. The piece stays visible, so that the game can let it vanish in its own way.</summary>
    public T? Take(Cell cell)
    {
        var piece = PieceAt(cell);
        slots[cell.X, cell.Y].Move?.Stop();
        slots[cell.X, cell.Y] = default;
        return piece;
    }

    /// <summary>Moves a piece. A coroutine can wait until it has arrived: <c>yield return board.Move(from, to);</c></summary>
    public Wait Move(Cell from, Cell to)
    {
        if (Take(from) is { } piece) Send(piece, to, MoveTime, Ease.InOut);
        return UntilStill;
    }

    public Wait Swap(Cell a, Cell b)
    {
        var piece = Take(b);
        Move(a, b);
        if (piece) Send(piece, a, MoveTime, Ease.InOut);
        return UntilStill;
    }

    /// <summary>Lets all pieces fall as far as they can.</summary>
    public Wait Fall()
    {
        foreach (var cell in Cells)
            if (Farthest(cell, Cell.Down) is var end && end != cell && Take(cell) is { } piece) Drop(piece, end, cell.Y - end.Y);
        return UntilStill;
    }

    /// <summary>Lets new pieces fall from above into all free cells. If a column lacks many, they only move by half a cell.</summary>
    public Wait Refill(Func<Cell, T> make)
    {
        Pile.Get<Clip>()!.IsEnabled = true;
        foreach (var column in Cells.Where(IsFree).ToLookup(cell => cell.X))
        {
            var distance = column.Count() is var missing and <= MostFalling ? missing : 0.5f;
            foreach (var cell in column)
            {
                var piece = make(cell);
                Put(piece, cell);
                piece.ToNode().LocalPosition2D += new Vector2(0, distance * cellSize);
                Drop(piece, cell, distance);
            }
        }
        return UntilStill;
    }

    void Drop(T piece, Cell to, float distance) => Send(piece, to, FallTime * MathF.Sqrt(distance), Ease.OutBounce);

    void Send(T piece, Cell to, float seconds, Func<float, float> ease) =>
        slots[to.X, to.Y] = (piece, piece.MoveTo(PositionOf(to), seconds).Ease(ease));

    /// <summary>Waits until no piece moves any more.</summary>
    Wait UntilStill => Wait.While(() => IsMoving);

    bool IsMoving
    {
        get
        {
            foreach (var slot in slots)
                if (slot is { Piece.IsDestroyed: false, Move.IsOver: false }) return true;
            return false;
        }
    }

    /// <summary>The parent of all pieces. While new pieces fall, it clips them to the board.</summary>
    Node Pile
    {
        get
        {
            if (pieces) return pieces;
            var size = new Vector2(columns, rows) * cellSize;
            Node.GetOrAdd<Box>().Size = size;
            pieces = Node.AddChild("Pieces");
            pieces.Add(new Box { Size = size + new Vector2(Rim * 2 * cellSize) });
            pieces.Add(new Clip { IsEnabled = false });
            return pieces;
        }
    }

    // ---- The finger ----

    /// <summary>Raised when the finger comes down on a cell.</summary>
    public Signal<Cell> Pressed { get; } = new();

    /// <summary>Raised when the finger moves on to the next cell. It skips no cell, however fast it moves.</summary>
    public Signal<Cell> Entered { get; } = new();

    public Signal Released { get; } = new();

    /// <summary>Whether the finger may move diagonally from cell to cell. Otherwise it also enters one of the cells between them.</summary>
    public bool IsDiagonal { get; set; }

    protected override void OnCreate() => _ = Pile;

    protected override void OnPointerPress()
    {
        met = CellAt(Input.Pointer, out _);
        if (met is { } cell) Pressed.Raise(cell);
    }

    protected override void OnUpdate()
    {
        if (met != null) Follow();
        var clip = Pile.Get<Clip>()!;
        if (clip.IsEnabled) clip.IsEnabled = IsMoving;
    }

    protected override void OnPointerRelease()
    {
        if (met == null) return;
        Follow();
        met = null;
        Released.Raise();
    }

    void Follow()
    {
        foreach (var point in Input.PointerPath)
        {
            if (met is not { } last || CellAt(point, out var isInCorner) is not { } cell || cell == last || IsDiagonal && isInCorner) continue;
            if (!IsDiagonal && cell.Touches(last) && !cell.IsBeside(last)) Enter(cell with { Y = last.Y });
            Enter(cell);
        }
    }

    void Enter(Cell cell)
    {
        met = cell;
        Entered.Raise(cell);
    }

    Cell? CellAt(Vector2 screenPoint, out bool isInCorner)
    {
        var position = (Pile.Get<Box>()!.FromScreen(screenPoint) - PositionOf(default)) / cellSize;
        var cell = new Cell((int)MathF.Round(position.X), (int)MathF.Round(position.Y));
        isInCorner = MathF.Abs(position.X - cell.X) + MathF.Abs(position.Y - cell.Y) > Reach;
        return Has(cell) ? cell : null;
    }

    // ---- Drawing ----

    protected override void Draw(Painter painter)
    {
        var body = Area.Grown(Rim * cellSize);
        painter.Shadow(body.Moved(new Vector2(0, -0.1f * cellSize)), 0.34f * cellSize, 0.22f * cellSize, Theme.Ink.WithAlpha(0.25f), isCovered: Color.A >= 1);
        painter.RoundedRect(body, 0.34f * cellSize, Color);
        var ground = Theme.IsLight(Color) ? LightGround : Color.Lerp(Color, Theme.White, 0.14f);
        foreach (var cell in Cells)
            painter.RoundedRect(Rect.Around(Area.Center + PositionOf(cell), new(0.92f * cellSize)), 0.22f * cellSize, ground);
    }
}
