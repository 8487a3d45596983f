namespace Whale.SportsBoard.ChineseChess;

/// <summary>
/// Shows the pieces, and lets the child move the red ones. A touch selects a piece and shows its possible moves. The child then taps one of
/// the marked points, or drags the piece there.
/// </summary>
public sealed class XqBoardManager : Component
{
    const float MoveTime = 0.3f;

    static readonly Vector2 FirstPoint = new(-4, -4.5f);

    /// <summary>Position of the soldier with which the guide hand demonstrates a move.</summary>
    static readonly Cell GuidedSoldier = new(4, 3);

    readonly Dictionary<Cell, XqPiece> pieces = [];
    readonly Dictionary<Cell, Node> goals = [];
    Cell? selected;

    /// <summary>Whether the finger has pressed the piece that was already selected.</summary>
    bool isChosenAgain;

    public XqGameManager game;
    public Template piece, freeGoal, captureGoal;

    /// <summary>Marks the point from which the last piece was moved, so that the child notices the computer's move.</summary>
    public Node mark;

    static Vector3 GetWorldPosition(Cell point) => new(FirstPoint + new Vector2(point.X, point.Y), 0);

    /// <summary>Returns the point of the board that is nearest to a position. The position may be outside the board.</summary>
    static Cell GetBoardPosition(Vector2 position) =>
        new(Nearest(position.X - FirstPoint.X, Position.BOARD_WIDTH), Nearest(position.Y - FirstPoint.Y, Position.BOARD_HEIGHT));

    static int Nearest(float line, int lines) => Math.Clamp((int)MathF.Round(line), 0, lines - 1);

    public void InitializeBoard(Position position)
    {
        Deselect();
        mark.Hide();
        foreach (var old in pieces.Values) old.Node.Destroy();
        pieces.Clear();
        foreach (var point in Position.Points)
        {
            if (position[point] is not { } kind) continue;
            pieces[point] = piece.Instantiate(Node, GetWorldPosition(point)).Get<XqPiece>()!;
            pieces[point].Initialize(kind);
        }
    }

    /// <summary>Lets the guide hand demonstrate the first move. It taps a piece, and then a point to which the piece can move.</summary>
    protected override void OnUpdate()
    {
        if (game.Position == Position.Start) game.ShowGuideHand(goals.Values.FirstOrDefault() ?? pieces[GuidedSoldier].Node);
    }

    // ---- The child's moves ----

    Vector2 Finger => World.Pointer.ScreenToWorld(Input.PointerPosition);

    protected override void OnPointerPress()
    {
        var point = GetBoardPosition(Finger);
        isChosenAgain = point == selected;
        if (game.IsChildsTurn && !isChosenAgain) SelectPiece(point);
    }

    protected override void OnPointerDrag()
    {
        if (selected is not { } point) return;
        pieces[point].Node.BringToFront();
        pieces[point].Node.Position2D = Finger;
    }

    protected override void OnPointerRelease()
    {
        if (selected is not { } from) return;
        var point = GetBoardPosition(Finger);
        if (!goals.ContainsKey(point)) pieces[from].MoveToLocal(GetWorldPosition(from).XY(), MoveTime);
        if (goals.ContainsKey(point) || isChosenAgain && point == from) SelectPiece(point);
    }

    void SelectPiece(Cell point)
    {
        var before = selected;
        var isGoal = goals.ContainsKey(point);
        Deselect();
        if (isGoal) game.MakeMove(new(before!.Value, point));
        else if (point == before) Sound.Play(Sounds.Click);
        else if (game.Position[point]?.Color == XqPieceColor.Red) Select(point, game.Position);
        else if (pieces.GetValueOrDefault(before ?? point) is { } wrong) wrong.MarkWrong();
    }

    void Select(Cell point, Position position)
    {
        selected = point;
        pieces[point].IsSelected = true;
        Sound.Play(Sounds.Click);
        foreach (var goal in XqRuleEngine.GetPossibleMoves(position, point))
            goals[goal] = (position[goal] == null ? freeGoal : captureGoal).Instantiate(Node, GetWorldPosition(goal));
        if (goals.Count == 0) pieces[point].MarkWrong();
    }

    void Deselect()
    {
        if (selected is { } point) pieces[point].IsSelected = false;
        selected = null;
        foreach (var goal in goals.Values) goal.Destroy();
        goals.Clear();
    }

    // ---- Animations ----

    public void MovePiece(Move move)
    {
        pieces.Remove(move.From, out var moved);
        if (pieces.Remove(move.To, out var captured))
        {
            Sound.Play(Sounds.Knock);
            captured.ScaleTo(0, 0.2f).Delay(MoveTime / 2).Then(captured.Node.Destroy);
            captured.ShowBurst();
        }
        else Sound.Play(Sounds.Place);
        pieces[move.To] = moved!;
        moved!.Node.BringToFront();
        moved.MoveToLocal(new(GetWorldPosition(move.To).X, GetWorldPosition(move.To).Y), MoveTime).Ease(Ease.InOut);
        mark.LocalPosition = GetWorldPosition(move.From);
        mark.Show();
    }

    public void ShowCheck(XqPieceColor color) => General(color).Shake(0.15f, 0.8f);

    /// <summary>Shakes the general of the side that has lost, and turns it upside down.</summary>
    public void ShowFall(XqPieceColor color)
    {
        var general = General(color);
        general.Shake(0.15f, 0.8f).Then(general.TurnBy(180, 0.5f).Ease(Ease.OutBounce));
    }

    XqPiece General(XqPieceColor color) => pieces.First(piece => game.Position[piece.Key] == new Piece(XqPieceType.General, color)).Value;
}
