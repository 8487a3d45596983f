namespace Whale.SportsBoard.ChineseChess;

/// <summary>
/// Shows the pieces, and lets the child move their own. A touch selects a piece and shows its possible moves. The child then taps one of
/// the marked points, or drags the piece there.
/// </summary>
public sealed class XqBoardManager : Component
{
    const float MoveSeconds = 0.3f;

    /// <summary>Position of the lower left corner of the board.</summary>
    static readonly Vector2 FirstPoint = new(-4, -4.5f);

    /// <summary>Position of the soldier with which the guide hand demonstrates a move.</summary>
    static readonly Cell GuidedSoldier = new(4, 3);

    readonly Dictionary<Cell, XqPiece> pieces = [];

    /// <summary>Marks on the points to which the selected piece can move.</summary>
    readonly Dictionary<Cell, Node> goals = [];

    Cell? selectedPoint;

    /// <summary>Time at which the piece at the <see cref="selectedPoint"/> was selected.</summary>
    double selectionTime;

    /// <summary>Whether the finger has pressed the piece that was already selected.</summary>
    bool isPressedAgain;

    public XqGameManager game;
    public Template pieceTemplate;
    public Template freeGoalTemplate;
    public Template captureGoalTemplate;

    /// <summary>Marks the point from which the last piece was moved, so that the child notices the computer's move.</summary>
    public Node mark;

    static Vector3 GetWorldPosition(Cell point) => new(FirstPoint + new Vector2(point.X, point.Y), 0);

    /// <summary>Returns the point of the board that is nearest to a position. The position may be outside the board.</summary>
    static Cell GetBoardPosition(Vector2 position)
    {
        var offset = position - FirstPoint;
        return new(NearestLine(offset.X, BoardState.BOARD_WIDTH), NearestLine(offset.Y, BoardState.BOARD_HEIGHT));
    }

    static int NearestLine(float offset, int lineCount) => Math.Clamp((int)MathF.Round(offset), 0, lineCount - 1);

    public void InitializeBoard(BoardState boardState)
    {
        Deselect();
        mark.Hide();
        foreach (var oldPiece in pieces.Values) oldPiece.Node.Destroy();
        pieces.Clear();
        foreach (var point in BoardState.Points)
        {
            if (boardState[point] is not { } pieceOnPoint) continue;
            var newPiece = pieceTemplate.Instantiate(Node, GetWorldPosition(point)).Get<XqPiece>()!;
            newPiece.Initialize(pieceOnPoint);
            pieces[point] = newPiece;
        }
    }

    /// <summary>Lets the guide hand demonstrate the first move. It taps a piece, and then a point to which the piece can move.</summary>
    protected override void OnUpdate()
    {
        if (game.BoardState != BoardState.Start || !game.IsChildsTurn) return;
        var target = goals.Values.FirstOrDefault() ?? pieces[GuidedSoldier].Node;
        game.ShowGuideHand(target);
    }

    // ---- The child's moves ----

    Vector2 FingerPosition => World.Pointer.PositionInWorld;

    protected override void OnPointerPress()
    {
        var point = GetBoardPosition(FingerPosition);
        isPressedAgain = point == selectedPoint;

        // A piece that is pressed again may be dragged. If not, it is deselected when the finger is lifted.
        if (game.IsChildsTurn && !game.IsTapLate && !isPressedAgain) SelectPiece(point);
    }

    protected override void OnPointerDrag()
    {
        if (selectedPoint is not { } point) return;
        pieces[point].Node.BringToFront();
        pieces[point].Node.Position2D = FingerPosition;
    }

    protected override void OnPointerRelease()
    {
        if (selectedPoint is not { } from) return;
        var point = GetBoardPosition(FingerPosition);
        // A tap on a goal has already moved the piece when the finger touched the board.
        var isDraggedToGoal = goals.ContainsKey(point) && !Input.IsInterrupted;
        if (!isDraggedToGoal) pieces[from].MoveToLocal(GetWorldPosition(from).XY(), MoveSeconds);

        // A child who taps everything twice doesn't want to deselect the piece.
        var isDoubleTap = Time.Now - selectionTime < Game.UsualReaction;
        var isTappedAgain = isPressedAgain && point == from && !isDoubleTap;
        if (isDraggedToGoal || isTappedAgain) SelectPiece(point);
    }

    /// <summary>
    /// Handles a touch. Despite the name, this also moves the selected piece to the point, or deselects a piece that is touched again.
    /// </summary>
    void SelectPiece(Cell point)
    {
        var previous = selectedPoint;
        var isGoal = goals.ContainsKey(point);
        var onlyDeselects = point == previous;
        Deselect();
        if (isGoal) game.MakeMove(new(previous!.Value, point));
        else if (onlyDeselects) Sound.Play(Sounds.Click);
        else if (game.BoardState[point]?.Color == game.CurrentTurn) SelectOwnPiece(point, game.BoardState);
        else if (previous is { } from) pieces[from].MarkWrong(); // The selected piece can't move to this point.
        else if (pieces.TryGetValue(point, out var computersPiece)) computersPiece.MarkWrong();
    }

    void SelectOwnPiece(Cell point, BoardState boardState)
    {
        selectedPoint = point;
        selectionTime = Time.Now;
        pieces[point].IsSelected = true;
        Sound.Play(Sounds.Click);
        foreach (var goal in XqRuleEngine.GetPossibleMoves(boardState, point))
        {
            var template = boardState[goal] == null ? freeGoalTemplate : captureGoalTemplate;
            goals[goal] = template.Instantiate(Node, GetWorldPosition(goal));
        }
        if (goals.Count == 0) pieces[point].MarkWrong();
    }

    void Deselect()
    {
        if (selectedPoint is { } point) pieces[point].IsSelected = false;
        selectedPoint = null;
        foreach (var goal in goals.Values) goal.Destroy();
        goals.Clear();
    }

    // ---- Animations ----

    public void MovePiece(Move move)
    {
        if (pieces.Remove(move.To, out var capturedPiece))
        {
            Sound.Play(Sounds.Knock);
            capturedPiece.ScaleTo(0, 0.2f).Delay(MoveSeconds / 2).Then(capturedPiece.Node.Destroy);
            capturedPiece.ShowBurst();
        }
        else Sound.Play(Sounds.Place);

        pieces.Remove(move.From, out var movedPiece);
        pieces[move.To] = movedPiece!;
        movedPiece!.Node.BringToFront();
        movedPiece.MoveToLocal(GetWorldPosition(move.To).XY(), MoveSeconds).Ease(Ease.InOut);
        mark.LocalPosition = GetWorldPosition(move.From);
        mark.Show();
    }

    public void ShowCheck(XqPieceColor color) => GeneralOf(color).Shake(0.15f, 0.8f);

    /// <summary>Shakes the general of the side that has lost, and turns it upside down.</summary>
    public void ShowFallOfGeneral(XqPieceColor color)
    {
        var general = GeneralOf(color);
        general.Shake(0.15f, 0.8f).ThenStart(general.TurnBy(180, 0.5f).Ease(Ease.OutBounce));
    }

    XqPiece GeneralOf(XqPieceColor color)
    {
        var general = new PieceKind(XqPieceType.General, color);
        var point = BoardState.Points.First(point => game.BoardState[point] == general);
        return pieces[point];
    }
}
