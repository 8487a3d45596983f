namespace Whale.Kit;

/// <summary>
/// Lets the player link at least three matching pieces on a board by dragging across them, including diagonally. The linked pieces
/// disappear, and new ones fall. Dragging back by one cell unlinks the last piece. The guide hand demonstrates how to link pieces.
/// </summary>
/// <param name="make">Creates a piece of a random kind.</param>
public sealed class Chain<T>(Board<T> board, Func<T, T, bool> areAlike, Func<T> make) : Component where T : Entity
{
    const int Shortest = 3;

    /// <summary>Seconds without a touch until the pieces of <see cref="example"/> pulse as a hint.</summary>
    const float Patience = 5;

    /// <summary>Seconds from one hint to the next.</summary>
    const float PatienceAgain = 3;

    /// <summary>If the player taps a piece that can't begin a chain, a hint appears after this many seconds.</summary>
    const float PatienceAfterMistake = 0.4f;

    /// <summary>The guide hand waits for this many seconds before and after each demonstration.</summary>
    const float HandRest = 0.5f;

    /// <summary>Seconds that the guide hand takes to move from one piece to the next.</summary>
    const float HandStep = 0.45f;

    readonly List<Cell> cells = [];

    /// <summary>Cells that the guide hand has linked so far in its demonstration.</summary>
    readonly List<Cell> shown = [];

    /// <summary>Three cells that form a possible chain. The guide hand demonstrates them, and their pieces pulse as a hint.</summary>
    Cell[] example = [];

    /// <summary>If the last touched piece doesn't match the chain, this is its cell. Otherwise null.</summary>
    Cell? mismatch;

    /// <summary>Cells that the finger has touched while pieces were falling. Their pieces are linked once all have landed.</summary>
    readonly List<Cell> earlyDrag = [];

    bool isFalling;

    /// <summary>Seconds since the guide hand began its demonstration.</summary>
    float handTime;

    /// <summary>Seconds since the player last linked a piece.</summary>
    float idle;

    Game game = null!;
    Node finger = null!;
    ChainLine line = null!;

    /// <summary>Time that the pieces of a complete chain take to spin and disappear, in seconds.</summary>
    public float VanishTime { get; init; } = 0.12f;

    /// <summary>Whether the player can link pieces now.</summary>
    public bool IsOpen { get; set; } = true;

    public Signal<T> Linked { get; } = new();
    public Signal<T> Unlinked { get; } = new();

    /// <summary>Raised with the pieces of a complete chain, just before they disappear.</summary>
    public Signal<T[]> Finished { get; } = new();

    /// <summary>Fills the board with new pieces. They contain at least one possible chain.</summary>
    public void FillBoard()
    {
        StopCoroutines();
        shown.Clear();
        cells.Clear();
        earlyDrag.Clear();
        isFalling = false;
        do
        {
            foreach (var cell in board.Cells) board.RemovePiece(cell)?.ToNode().Destroy();
            board.Refill(_ => make());
        }
        while (!FindExample());
    }

    protected override void OnCreate()
    {
        line = board.Node.AddChild("Line").Add(new ChainLine { CellSize = board.PositionOf(Cell.Right).X - board.PositionOf(default).X });
        finger = board.Node.AddChild("Finger");
        board.IsDiagonal = true;
        board.Pressed.Add(Begin);
        board.Entered.Add(Continue);
        board.Released.Add(End);
    }

    protected override void OnStart() => game = World.Find<Game>()!;

    protected override void OnUpdate()
    {
        ShowHow();
        DrawLine();
        idle = IsOpen && !isFalling && cells.Count == 0 ? idle + Time.Delta : 0;
        if (idle < Patience) return;
        idle -= PatienceAgain;
        foreach (var cell in example) board.PieceAt(cell)!.PunchScale(1.2f).Repeat(2);
    }

    void DrawLine()
    {
        line.Points.Clear();
        if (cells.Count + shown.Count == 0) return;
        foreach (var cell in cells.Count > 0 ? cells : shown) line.Points.Add(board.PositionOf(cell));
        line.Points.Add(cells.Count > 0 ? board.Node.Get<Box>()!.ScreenToLocal(Input.PointerPosition) : finger.LocalPosition2D);
    }

    /// <summary>Stores a possible chain in <see cref="example"/>. Returns false if the board contains no possible chain.</summary>
    /// <param name="from">Cell at which the example starts if possible.</param>
    bool FindExample(Cell? from = null)
    {
        var chains = FindChains().ToArray();
        example = Array.Find(chains, chain => chain[0] == from) ?? Array.Find(chains, IsStraight) ?? chains.FirstOrDefault() ?? [];
        handTime = example.FirstOrDefault() == from ? HandRest : 0;
        return example.Length > 0;
    }

    static bool IsStraight(Cell[] chain) => chain[1] - chain[0] == chain[2] - chain[1];

    IEnumerable<Cell[]> FindChains() =>
        from middle in board.CellsFrom(Cell.Up)
        let alike = board.Cells.Where(other => other.Touches(middle) && areAlike(board.PieceAt(middle)!, board.PieceAt(other)!))
        from item in alike
        from other in alike
        where item != other
        select new[] { item, middle, other };

    // ---- The guide hand ----

    /// <summary>Moves the guide hand along the <see cref="example"/> again and again, and links the cells as the player would.</summary>
    void ShowHow()
    {
        finger.IsActive = cells.Count == 0 && handTime >= HandRest;
        var isThere = IsOpen && !isFalling && game.ShowGuideHand(finger, isTimeToPress: true) && cells.Count == 0;
        if (!isThere || handTime > HandRest * 2 + HandStep * (Shortest - 1))
        {
            ClearShown();
            handTime = 0;
        }
        if (!isThere) return;
        var step = Math.Clamp((handTime - HandRest) / HandStep, 0, Shortest - 1);
        var (from, to) = (board.PositionOf(example[(int)step]), board.PositionOf(example[(int)MathF.Ceiling(step)]));
        finger.LocalPosition2D = Vector2.Lerp(from, to, Ease.Smooth(step % 1));
        if (handTime > HandRest && step >= shown.Count)
        {
            shown.Add(example[shown.Count]);
            Linked.Raise(board.PieceAt(shown[^1])!);
        }
        handTime += Time.Delta;
    }

    void ClearShown()
    {
        foreach (var cell in shown) Unlinked.Raise(board.PieceAt(cell)!);
        shown.Clear();
    }

    // ---- The player's input ----

    void Begin(Cell cell)
    {
        if (isFalling) earlyDrag.Add(cell);
        else if (IsOpen && board.PieceAt(cell)) Link(cell);
    }

    void Continue(Cell cell)
    {
        if (earlyDrag.Count > 0) earlyDrag.Add(cell);
        if (cells.Count == 0 || board.PieceAt(cell) is not { } piece) return;
        mismatch = null;
        if (cells.Count > 1 && cell == cells[^2]) Unlink();
        else if (cells.Contains(cell) || !cell.Touches(cells[^1])) return;
        else if (areAlike(board.PieceAt(cells[0])!, piece)) Link(cell);
        else mismatch = cell;
    }

    void End()
    {
        earlyDrag.Clear();
        if (cells.Count >= Shortest) Run(Take());
        else Cancel();
    }

    /// <summary>Unlinks all pieces of a chain that is too short.</summary>
    void Cancel()
    {
        if (cells.Count == 0) return;
        Cell[] alike = [.. board.Cells.Where(cell =>
            cells.Exists(linked => cell == linked || cell.Touches(linked)) && areAlike(board.PieceAt(cells[0])!, board.PieceAt(cell)!))];
        // Each piece pulses only once, so that quick taps don't make the whole board tremble.
        foreach (var cell in alike) board.PieceAt(cell)!.PunchScale();
        if (alike.Length < Shortest) idle = Patience - PatienceAfterMistake;
        if (mismatch is { } other) board.PieceAt(other)!.MarkWrong();
        FindExample(from: cells[0]);
        while (cells.Count > 0) Unlink();
    }

    void Link(Cell cell)
    {
        ClearShown();
        mismatch = null;
        cells.Add(cell);
        Sound.Play(Sounds.Combo(cells.Count));
        Linked.Raise(board.PieceAt(cell)!);
    }

    void Unlink()
    {
        var piece = board.PieceAt(cells[^1]);
        cells.RemoveAt(cells.Count - 1);
        if (piece) Unlinked.Raise(piece);
    }

    IEnumerator<Wait> Take()
    {
        isFalling = true;
        T[] chain = [.. cells.Select(cell => board.RemovePiece(cell)!)];
        cells.Clear();
        Finished.Raise(chain);
        foreach (var piece in chain)
        {
            piece.TurnBy(360, VanishTime).Ease(Ease.Linear);
            piece.FadeTo(0, VanishTime).Ease(Ease.Linear);
            piece.ScaleTo(0, VanishTime).Ease(Ease.InOut).Then(piece.ToNode().Destroy);
        }
        yield return Wait.Seconds(VanishTime);
        board.DropPieces();
        yield return board.Refill(_ => make());
        isFalling = false;
        if (!FindExample()) FillBoard();
        RepeatEarlyDrag();
    }

    /// <summary>Links the pieces that the finger has passed while others were still falling, if it is still down.</summary>
    void RepeatEarlyDrag()
    {
        Cell[] path = [.. earlyDrag];
        earlyDrag.Clear();
        if (path.Length == 0) return;
        Begin(path[0]);
        foreach (var cell in path.Skip(1)) Continue(cell);
    }
}
