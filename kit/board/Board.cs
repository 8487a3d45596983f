namespace Whale.Kit;

/// <summary>
/// Cells in rows and columns, each free or with a piece of the game. It knows where each piece is, moves it, and tells which cells
/// the finger meets. A piece that is destroyed leaves its cell free.
/// </summary>
public sealed class Board<T>(int columns, int rows, float cellSize) : Drawable where T : Entity
{
    const float Rim = 0.14f;

    /// <summary>Of a fall by one cell.</summary>
    const float FallTime = 0.22f;

    /// <summary>More new pieces than these would flash if they all rushed down a column.</summary>
    const int MostFalling = 3;

    /// <summary>From the middle of a cell, in cells. Beyond it are only the corners, which a finger on a diagonal way may touch.</summary>
    const float Reach = 0.75f;

    /// <summary>Of the cells on a light board, where weak eyes have to tell them from it.</summary>
    static readonly Color LightGround = Color.Hex("#B3CBE6");

    readonly (T? Piece, Tween? Move)[,] slots = new (T?, Tween?)[columns, rows];
    Node? pieces;
    Cell? met;

    public int Columns => columns;
    public int Rows => rows;
    public Color Color { get; set; } = Theme.White;

    /// <summary>Seconds of a move or a swap.</summary>
    public float MoveTime { get; set; } = 0.18f;

    // ---- What is where ----

    /// <summary>The piece on a cell: none on a free one and beside the board.</summary>
    public T? PieceAt(Cell cell) => Has(cell) && slots[cell.X, cell.Y].Piece is { IsDestroyed: false } piece ? piece : null;

    public bool Has(Cell cell) => cell.X >= 0 && cell.Y >= 0 && cell.X < columns && cell.Y < rows;
    public bool IsFree(Cell cell) => Has(cell) && !PieceAt(cell);

    /// <summary>All cells, row by row from below.</summary>
    public IEnumerable<Cell> Cells => CellsFrom(Cell.Down);

    /// <summary>All cells from one side to the other: the order in which pieces can move to that side.</summary>
    public IEnumerable<Cell> CellsFrom(Cell side) =>
        from y in Enumerable.Range(0, rows)
        from x in Enumerable.Range(0, columns)
        orderby -(x * side.X + y * side.Y)
        select new Cell(x, y);

    public IEnumerable<T> Pieces => Cells.Select(PieceAt).OfType<T>();
    public Cell CellOf(T piece) => Cells.First(cell => PieceAt(cell) == piece);

    /// <summary>How far a piece on this cell could go before something is in its way.</summary>
    public Cell Farthest(Cell from, Cell direction)
    {
        while (IsFree(from + direction)) from += direction;
        return from;
    }

    /// <summary>Counted from the middle of the board, as the places of its pieces are.</summary>
    public Vector2 PositionOf(Cell cell) => new Vector2(cell.X + 0.5f - columns / 2f, cell.Y + 0.5f - rows / 2f) * cellSize;

    // ---- Pieces come, move and go ----

    public void Put(T piece, Cell cell)
    {
        piece.ToNode().SetParent(Pile, keepPosition: false);
        piece.ToNode().LocalPosition2D = PositionOf(cell);
        slots[cell.X, cell.Y] = (piece, null);
    }

    /// <summary>Frees a cell. The piece is still to be seen, so that the game can let it vanish in its own way.</summary>
    public T? Take(Cell cell)
    {
        var piece = PieceAt(cell);
        slots[cell.X, cell.Y].Move?.Stop();
        slots[cell.X, cell.Y] = default;
        return piece;
    }

    /// <summary>A routine can wait until it is there: <c>yield return board.Move(from, to);</c></summary>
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

    /// <summary>All pieces fall as far as they can.</summary>
    public Wait Fall()
    {
        foreach (var cell in Cells)
            if (Farthest(cell, Cell.Down) is var end && end != cell && Take(cell) is { } piece) Drop(piece, end, cell.Y - end.Y);
        return UntilStill;
    }

    /// <summary>New pieces fall from above into all free cells. Where a column lacks many, they only sink into place.</summary>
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

    /// <summary>Until nothing moves any more.</summary>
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

    /// <summary>Holds the pieces. While new ones come, they are seen only on the board.</summary>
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

    /// <summary>The finger came down on a cell.</summary>
    public Signal<Cell> Pressed { get; } = new();

    /// <summary>It went on to the next cell. However quick it is, it misses none.</summary>
    public Signal<Cell> Entered { get; } = new();

    public Signal Released { get; } = new();

    /// <summary>Whether the finger may go from corner to corner. Otherwise it meets one of the cells between them too.</summary>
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

    // ---- The look ----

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
