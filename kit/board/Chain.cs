namespace Whale.Kit;

/// <summary>
/// Lets the player link matching pieces on a board by dragging across them, including diagonally. If the chain is long enough, its pieces
/// disappear, and new ones fall. Dragging back by one cell unlinks the last piece. The guide hand demonstrates how to link pieces.
/// </summary>
/// <typeparam name="T">The kind of pieces, as in <see cref="Board{T}"/>.</typeparam>
/// <param name="make">Creates a piece of a random kind.</param>
public sealed class Chain<T>(Board<T> board, Func<T, T, bool> areAlike, Func<T> make) : Component where T : Entity
{
    /// <summary>Seconds without a touch until the pieces of a possible chain pulse as a hint.</summary>
    const float SecondsUntilHint = 5;

    const float SecondsBetweenHints = 3;

    /// <summary>If the player taps a piece that can't begin a chain, a hint appears after this many seconds.</summary>
    const float SecondsUntilHintAfterMistake = 0.4f;

    /// <summary>Cells that the player has linked so far.</summary>
    readonly List<Cell> linkedCells = [];

    /// <summary>Cells that the guide hand has linked so far in its demonstration.</summary>
    readonly List<Cell> demonstratedCells = [];

    /// <summary>The guide hand demonstrates a possible chain. The pieces of this chain also pulse as a hint.</summary>
    readonly ChainDemonstration demonstration = new();

    /// <summary>If the last touched piece doesn't match the chain, this is its cell. Otherwise null.</summary>
    Cell? mismatchedCell;

    /// <summary>
    /// Whether the player may have begun the chain before they could see the latest pieces. Then, no piece is marked as a mistake.
    /// </summary>
    bool mayMeanOldPieces;

    /// <summary>Cells that the finger has touched while pieces were vanishing or falling. Their pieces are linked afterwards.</summary>
    readonly List<Cell> earlyDrag = [];

    bool isFalling;

    /// <summary>Seconds since the player last linked a piece.</summary>
    float idleSeconds;

    Game game = null!;

    /// <summary>An invisible node that moves along the demonstrated chain. The guide hand follows it.</summary>
    Node guidedFinger = null!;

    ChainLine line = null!;

    /// <summary>Number of pieces in the shortest possible chain, up to 10. It can take seconds to find a board with a longer one.</summary>
    public int MinLength { get; set; } = 3;

    /// <summary>Time that the pieces of a complete chain take to spin and disappear, in seconds.</summary>
    public float VanishTime { get; init; } = 0.12f;

    /// <summary>Whether the player can link pieces now.</summary>
    public bool CanPlayerLink { get; set; } = true;

    bool IsPlayerLinking => linkedCells.Count > 0;

    /// <summary>
    /// Raised with each piece that the player links, or the guide hand in its demonstration. Use it to highlight the piece.
    /// </summary>
    public Signal<T> Linked { get; } = new();

    /// <summary>Raised with each linked piece that is released again, but not with those of a complete chain.</summary>
    public Signal<T> Unlinked { get; } = new();

    /// <summary>Raised with the pieces of a complete chain, just before they disappear.</summary>
    public Signal<T[]> Finished { get; } = new();

    /// <summary>Fills the board with new pieces. They contain at least one possible chain.</summary>
    public void FillBoard()
    {
        StopCoroutines();
        demonstratedCells.Clear();
        linkedCells.Clear();
        earlyDrag.Clear();
        isFalling = false;
        do
        {
            foreach (var cell in board.Cells)
            {
                var oldPiece = board.RemovePiece(cell);
                if (oldPiece) oldPiece.ToNode().Destroy(); // If the piece is a component, its whole node has to go.
            }
            board.Refill(_ => make());
        }
        while (!TryFindExample());
    }

    protected override void OnCreate()
    {
        var cellSize = board.PositionOf(Cell.Right).X - board.PositionOf(default).X;
        line = board.Node.AddChild("Line").Add(new ChainLine { CellSize = cellSize });
        guidedFinger = board.Node.AddChild("Finger");
        board.AllowsDiagonalDrag = true;
        board.Pressed.Add(Begin);
        board.Entered.Add(Continue);
        board.Released.Add(End);
    }

    protected override void OnStart() => game = World.Find<Game>()!;

    protected override void OnUpdate()
    {
        Demonstrate();
        UpdateLine();
        var isWaitingForPlayer = CanPlayerLink && !isFalling && !IsPlayerLinking;
        idleSeconds = isWaitingForPlayer ? idleSeconds + Time.Delta : 0;
        if (idleSeconds < SecondsUntilHint) return;
        foreach (var cell in demonstration.Example) board.PieceAt(cell)!.PunchScale(1.2f).Repeat(2);
        idleSeconds -= SecondsBetweenHints; // The next hint follows after this time.
    }

    /// <summary>Draws the line through the linked cells to the player's finger, or to the finger of the guide hand.</summary>
    void UpdateLine()
    {
        line.Points.Clear();
        var shownCells = IsPlayerLinking ? linkedCells : demonstratedCells;
        if (shownCells.Count == 0) return;

        foreach (var cell in shownCells) line.Points.Add(board.PositionOf(cell));
        var fingerPosition = IsPlayerLinking ? board.Node.Get<Box>()!.ScreenToLocal(Input.PointerPosition) : guidedFinger.LocalPosition2D;
        line.Points.Add(fingerPosition);
    }

    /// <summary>Finds a possible chain to demonstrate. Returns false if the board contains none.</summary>
    /// <param name="start">Cell at which the example starts if possible. The guide hand then demonstrates it without a rest.</param>
    bool TryFindExample(Cell? start = null)
    {
        var chains = FindChains().ToArray();
        var chainFromStart = Array.Find(chains, chain => chain[0] == start);
        var example = chainFromStart ?? Array.Find(chains, IsStraight) ?? chains.FirstOrDefault() ?? [];
        demonstration.Begin(example, skipsRest: chainFromStart != null);
        return example.Length > 0;
    }

    static bool IsStraight(Cell[] chain) => chain[1] - chain[0] == chain[2] - chain[1];

    /// <summary>Returns possible chains. Each has three pieces, or <see cref="MinLength"/> if that is more.</summary>
    IEnumerable<Cell[]> FindChains() =>
        from middle in board.CellsFrom(Cell.Up) // Begins at the top, where the guide hand is completely visible.
        let alikeNeighbours = board.Cells.Where(other => other.Touches(middle) && AreAlike(middle, other))
        from first in alikeNeighbours
        from last in alikeNeighbours
        where first != last
        let chain = ExtendToMinLength([first, middle, last])
        where chain != null
        select chain;

    /// <summary>Returns a chain that begins with these cells and is long enough, or null if there is none.</summary>
    Cell[]? ExtendToMinLength(Cell[] start)
    {
        if (start.Length >= MinLength) return start;
        var last = start[^1];
        var freeNeighbours = board.Cells.Where(cell => cell.Touches(last) && !start.Contains(cell));
        var nextCells = freeNeighbours.Where(cell => AreAlike(last, cell));
        return nextCells.Select(cell => ExtendToMinLength([.. start, cell])).FirstOrDefault(chain => chain != null);
    }

    /// <summary>Returns whether both cells contain pieces, and these match.</summary>
    bool AreAlike(Cell cell, Cell other) =>
        board.PieceAt(cell) is { } piece && board.PieceAt(other) is { } otherPiece && areAlike(piece, otherPiece);

    // ---- The guide hand ----

    /// <summary>Moves the guide hand along the example again and again, and links the cells as the player would.</summary>
    void Demonstrate()
    {
        // Hiding this node also hides the guide hand that follows it.
        guidedFinger.IsActive = demonstration.HasBegun && !IsPlayerLinking;

        // The game decides whether the player still needs the hand.
        var canPlayerLink = CanPlayerLink && !isFalling;
        if (canPlayerLink) game.ShowGuideHand(guidedFinger, HandGesture.Hold);
        var isDemonstrating = canPlayerLink && game.IsGuided && !IsPlayerLinking;
        if (!isDemonstrating || demonstration.IsOver)
        {
            EndDemonstration();
            demonstration.Repeat(); // now, or when the hand is needed again
        }
        if (!isDemonstrating) return;

        guidedFinger.LocalPosition2D = demonstration.HandPosition(board.PositionOf);
        var hasTouchedNextCell = demonstration.TouchedCells > demonstratedCells.Count;
        if (hasTouchedNextCell)
        {
            var cell = demonstration.Example[demonstratedCells.Count];
            demonstratedCells.Add(cell);
            Linked.Raise(board.PieceAt(cell)!);
        }
        demonstration.Advance(Time.Delta);
    }

    void EndDemonstration()
    {
        foreach (var cell in demonstratedCells) Unlinked.Raise(board.PieceAt(cell)!);
        demonstratedCells.Clear();
    }

    // ---- The player's input ----

    void Begin(Cell cell)
    {
        if (isFalling) earlyDrag.Add(cell);
        else BeginChain(cell);
    }

    void BeginChain(Cell cell)
    {
        mayMeanOldPieces = game.IsTapLate;
        if (CanPlayerLink && board.PieceAt(cell)) Link(cell);
    }

    void Continue(Cell cell)
    {
        var hasBegunEarly = earlyDrag.Count > 0;
        if (hasBegunEarly) earlyDrag.Add(cell);
        if (linkedCells.Count == 0 || !board.PieceAt(cell)) return;
        mismatchedCell = null;
        var isBack = linkedCells.Count > 1 && cell == linkedCells[^2];
        if (isBack)
        {
            Unlink();
            return;
        }

        if (linkedCells.Contains(cell) || !cell.Touches(linkedCells[^1])) return;
        if (AreAlike(linkedCells[0], cell)) Link(cell);
        else mismatchedCell = cell;
    }

    void End()
    {
        earlyDrag.Clear();
        if (linkedCells.Count < MinLength)
        {
            RejectChain();
            return;
        }
        // The coroutine for the previous chain may still be waiting to let pieces fall. The new one also fills the gaps of that chain.
        StopCoroutines();
        Run(RemoveChain());
    }

    /// <summary>Unlinks all pieces of a chain that is too short, and shows which pieces would fit.</summary>
    void RejectChain()
    {
        if (linkedCells.Count == 0) return;
        // Each fitting piece pulses only once, so that quick taps don't make the whole board tremble.
        Cell[] fittingCells = [.. board.Cells.Where(FitsChain)];
        foreach (var cell in fittingCells) board.PieceAt(cell)!.PunchScale();
        var canBecomeChain = fittingCells.Length >= MinLength;
        if (!canBecomeChain) ShowHintAfter(SecondsUntilHintAfterMistake);
        if (mismatchedCell is { } wrongCell && !mayMeanOldPieces) board.PieceAt(wrongCell)!.MarkWrong();
        TryFindExample(start: linkedCells[0]);
        while (linkedCells.Count > 0) Unlink();
    }

    void ShowHintAfter(float seconds) => idleSeconds = SecondsUntilHint - seconds;

    /// <summary>Returns whether a cell belongs to the chain, or could be the next one.</summary>
    bool FitsChain(Cell cell)
    {
        var isNear = linkedCells.Exists(linkedCell => cell == linkedCell || cell.Touches(linkedCell));
        return isNear && AreAlike(linkedCells[0], cell);
    }

    void Link(Cell cell)
    {
        EndDemonstration();
        mismatchedCell = null;
        linkedCells.Add(cell);
        Sound.Play(Sounds.Combo(linkedCells.Count));
        Linked.Raise(board.PieceAt(cell)!);
    }

    void Unlink()
    {
        var piece = board.PieceAt(linkedCells[^1]);
        linkedCells.RemoveAt(linkedCells.Count - 1);
        if (piece) Unlinked.Raise(piece);
    }

    IEnumerator<Wait> RemoveChain()
    {
        isFalling = true;
        T[] chain = [.. linkedCells.Select(cell => board.RemovePiece(cell)!)];
        linkedCells.Clear();
        Finished.Raise(chain);
        foreach (var piece in chain)
        {
            piece.TurnBy(360, VanishTime).Ease(Ease.Linear);
            piece.FadeTo(0, VanishTime).Ease(Ease.Linear);
            piece.ScaleTo(0, VanishTime).Ease(Ease.InOut).Then(piece.ToNode().Destroy);
        }
        yield return Wait.Seconds(VanishTime);
        // If the player is already drawing the next chain, its pieces must not fall away under the finger.
        RepeatEarlyDrag();
        yield return Wait.While(() => IsPlayerLinking);
        board.DropPieces();
        yield return board.Refill(_ => make());
        isFalling = false;
        game.ExpectLateTaps(Game.SlowestReaction);
        if (!TryFindExample()) FillBoard(); // also stops this coroutine, but only where it would wait again
        RepeatEarlyDrag();
    }

    /// <summary>
    /// Links the pieces that the finger has passed while others were vanishing or falling. If the finger was lifted, <see cref="End"/> has
    /// cleared them.
    /// </summary>
    void RepeatEarlyDrag()
    {
        Cell[] path = [.. earlyDrag];
        // A drag that began in a gap has to wait until a new piece has landed there.
        if (path.Length == 0 || board.IsFree(path[0])) return;
        earlyDrag.Clear();
        BeginChain(path[0]);
        foreach (var cell in path.Skip(1)) Continue(cell);
    }
}
